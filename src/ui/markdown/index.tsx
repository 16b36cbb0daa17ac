import type { StyleProp, TextStyle } from 'react-native';
import type { UserRecord } from '@/store/records';
import { openUrl } from '@/domain/path_navigator';
import { LinkifiedText } from '../linkified_text';

export interface PlenorMarkdownProps {
  /** the stored text; of a list, its first item */
  children?: string | null | readonly (string | null | undefined)[];
  /** whom mentions name; without them the team's members */
  users?: readonly UserRecord[];
  /** laid over the usual styles, by the kind of element: "body", "paragraph" … */
  styles?: Record<string, StyleProp<TextStyle>>;
  /** rules of the parser to leave out */
  disabledRules?: readonly string[];
}

/** TODO: formatting and mentions. Shows a stored rich text. */
export function PlenorMarkdown({ children, styles }: PlenorMarkdownProps) {
  const text = (Array.isArray(children) ? children[0] : children) as string | null | undefined;
  return (
    <LinkifiedText style={styles?.body} onLinkPress={(url) => void openUrl(url)}>
      {text ?? ''}
    </LinkifiedText>
  );
}
