import { Component, memo, type ReactNode, useMemo } from 'react';
import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { weakMapMemoize } from 'reselect';
import { logError } from '@/core/log';
import { useThemeName } from '@/core/theme';
import { makeGetActiveProjects } from '@/domain/projects/selectors';
import type { ProjectRecord, UserRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { getParser } from './parser';
import { createRenderRules, renderNodes } from './rules';
import { getStyles, type StyleOverrides } from './styles';
import { buildTree } from './tree';

export interface PlenorMarkdownProps {
  /** the stored text; of a list, its first item */
  children?: string | null | readonly (string | null | undefined)[];
  /** whom mentions name; others are looked up */
  users?: readonly UserRecord[];
  /** laid over the usual styles, by the kind of element: "text", "paragraph", "strong" … Keep them the same object. */
  styles?: StyleOverrides;
  /** rules of the parser to leave out */
  disabledRules?: readonly string[];
}

const getActiveProjects = makeGetActiveProjects();
const joinNiceIds = weakMapMemoize((projects: readonly ProjectRecord[]) =>
  projects.flatMap(({ nice_id }) => nice_id || []).join('|'),
);

/** Shows a stored rich text. What can't be drawn shows as it was written. */
export const PlenorMarkdown = memo(function PlenorMarkdown({ children, ...props }: PlenorMarkdownProps) {
  const text = (Array.isArray(children) ? children[0] : children) as string | null | undefined;
  if (!text) return null;
  return (
    <RawWhenFailing key={text} text={text} raw={<RawText text={text} styles={props.styles} />}>
      <Formatted text={text} {...props} />
    </RawWhenFailing>
  );
});

interface FormattedProps extends Omit<PlenorMarkdownProps, 'children'> {
  text: string;
}

function Formatted({ text, users, styles: overrides, disabledRules }: FormattedProps) {
  const themeName = useThemeName();
  const projectNiceIds = useSelector(({ projects }: RootState) =>
    joinNiceIds(getActiveProjects(projects.items)),
  );
  const tree = useMemo(
    () => buildTree(getParser(disabledRules).parse(text, {}), text),
    [text, disabledRules],
  );
  return useMemo(() => {
    const styles = getStyles(themeName, overrides);
    return (
      <View style={styles.root as object}>
        {renderNodes(tree, createRenderRules({ users, projectNiceIds }), styles)}
      </View>
    );
  }, [tree, themeName, overrides, users, projectNiceIds]);
}

function RawText({ text, styles }: { text: string; styles?: StyleOverrides }) {
  return <Text style={getStyles(useThemeName(), styles).text}>{text}</Text>;
}

/** After a failure the text stays raw until it is another one: what has failed in it would fail again. */
class RawWhenFailing extends Component<{ text: string; raw: ReactNode; children: ReactNode }> {
  state = { hasFailed: false };
  static getDerivedStateFromError = () => ({ hasFailed: true });
  componentDidCatch(error: unknown) {
    logError('markdown', error, { text: this.props.text });
  }
  render = () => (this.state.hasFailed ? this.props.raw : this.props.children);
}
