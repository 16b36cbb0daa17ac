import { useRef } from 'react';
import { Pressable, StyleSheet, Text, View, type TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { isAndroid } from '@/core/config';
import { MOST_TOP_BAR_GROWTH, ThemeConstants, type Theme } from '@/core/theme';
import { setDashboardSubteam } from '@/domain/app/actions';
import { useSubteams } from '@/domain/subteams/hooks';
import { getSubteamName } from '@/domain/subteams/selectors';
import type { RootState } from '@/store/root_reducer';
import { DownIcon } from '@/ui/icon';
import { ChoiceMenu, type MenuController } from '@/ui/menu';
import { useStyled } from '@/ui/use_styled';

/** Names the portfolio that the dashboard shows, and lets the user choose another. */
export function DashboardHeader({ textStyle }: { textStyle?: TextStyle }) {
  const styles = useStyled(makeStyles);
  const menu = useRef<MenuController>(null);
  const chosen = useSelector((state: RootState) => state.appMobile.dashboardSubteam);
  const { data: subteams } = useSubteams(useSelector((state: RootState) => state.projects.items));
  const chosenSubteam = subteams.find(({ id }) => id === chosen);
  const title = chosenSubteam ? getSubteamName(chosenSubteam) : 'Overview';
  const maxWidth = isAndroid ? Number(textStyle?.maxWidth) - 20 : '100%';

  return (
    <>
      <View role="heading">
        <Pressable
          role="button"
          aria-label={`${title}, choose a portfolio`}
          onPress={() => menu.current?.show()}
          style={[styles.title, { maxWidth }]}
        >
          <Text numberOfLines={1} maxFontSizeMultiplier={MOST_TOP_BAR_GROWTH} style={styles.text}>
            {title}
          </Text>
          <DownIcon size={12} />
        </Pressable>
      </View>
      <ChoiceMenu
        title="Portfolio"
        provideController={menu}
        selected={chosen ?? 'all'}
        options={[
          { id: 'all', text: 'All Portfolios' },
          ...subteams.map((subteam) => ({ id: subteam.id, text: getSubteamName(subteam) })),
        ]}
        onSelect={({ id }) => setDashboardSubteam(id)}
      />
    </>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    title: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 4, height: 44 },
    text: { ...ThemeConstants.fonts.topBarTitle, flexShrink: 1, color: theme['text-basic-color'] },
  });
