import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { useFetchedList } from '@/domain/fetch_missing';
import { fetchEmbeds } from '@/domain/embeds/actions';
import { makeGetEmbed } from '@/domain/embeds/selectors';
import { mergeOptions } from '@/navigation/openers';
import { favoriteToggle } from '@/navigation/parts';
import type { RootState } from '@/store/root_reducer';
import { Failed } from '@/ui/failed';
import { WebPage } from '@/ui/web_page';
import type { ProjectModuleProps } from '../project_screen';

const getEmbed = makeGetEmbed();

/** An outside page that the project shows as a module. */
export function ProjectEmbedScreen({ projectId, componentId, embedId }: ProjectModuleProps) {
  const embed = useSelector(({ embeds }: RootState) => getEmbed(embeds.items, embedId));
  const progress = useFetchedList(
    (state) => state.embeds.fetchInfo.project[projectId],
    () => fetchEmbeds({ projectId }),
  );
  const title = embed?.title;
  useEffect(() => {
    const star = favoriteToggle({
      type: 'projectEmbed',
      projectId,
      resourceId: embedId,
      customName: title ?? undefined,
    });
    mergeOptions(componentId, { topBar: { rightButtons: [star] } });
  }, [componentId, projectId, embedId, title]);

  if (embed?.url) return <WebPage url={embed.url} autoFocus />;
  if (progress.status !== 'failed') return null;
  return <Failed text="This page could not be loaded." tryAgain={progress.tryAgain} />;
}
