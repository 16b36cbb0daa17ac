import { Pressable, StyleSheet, View } from 'react-native';
import { projectHome } from '@/navigation/layouts';
import { showOverlay } from '@/navigation/openers';
import { useProject } from '@/domain/projects/hooks';
import type { NameProps } from '@/domain/names';
import type { Id } from '@/store/records';
import { AvatarBase, getFace } from '@/ui/avatar_base';
import { DownIcon } from '@/ui/icon';
import { ProjectName } from '@/shared/names/project_name';

type ProjectHeaderProps = Pick<NameProps, 'textStyle' | 'numberOfLines' | 'maxFontSizeMultiplier'> & {
  id: Id;
};

/** The title of a project's screens; a tap opens the project's home. */
export function ProjectHeader({ id, ...title }: ProjectHeaderProps) {
  const project = useProject(id);
  if (project?.name === undefined) return null; // it is still loading, or gone
  return (
    <View role="heading">
      <Pressable
        role="button"
        aria-label={`${project.name}, open the project's home`}
        onPress={() => void showOverlay(projectHome({ projectId: id }))}
        style={styles.title}
      >
        <AvatarBase size={26} {...getFace(project)} />
        <View style={styles.name}>
          <ProjectName id={id} wrap {...title} />
        </View>
        <DownIcon size={12} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  title: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  name: { flexShrink: 1, marginLeft: 10, marginRight: 5 },
});
