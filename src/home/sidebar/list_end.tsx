import { StyleSheet, View } from 'react-native';
import { ThemeConstants, ThemeProvider } from '@/core/theme';
import { NavItemPlaceholder } from '@/ui/content_loader';
import { ListEnd, type ListEndProps } from '@/ui/list_end';

/** Ends the lists of the menu, which is dark beside light screens too. */
export const SidebarListEnd = (list: Omit<ListEndProps, 'placeholder' | 'isAside'>) => (
  <ThemeProvider theme="dark">
    <ListEnd
      {...list}
      isAside
      placeholder={
        <View style={styles.placeholder}>
          <NavItemPlaceholder count={3} theme="dark" />
        </View>
      }
    />
  </ThemeProvider>
);

const styles = StyleSheet.create({
  placeholder: { paddingHorizontal: ThemeConstants.base().sidebarHorizontalPadding, paddingTop: 12 },
});
