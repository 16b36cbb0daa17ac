import { Image } from 'expo-image';
import { Fragment, type ReactNode, useState } from 'react';
import { PixelRatio, ScrollView, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { openUrl } from '@/domain/path_navigator';
import type { UserRecord } from '@/store/records';
import { getMentionComponent, TaskMention } from '../mentions/components';
import type { MentionKind } from '../mentions/tokens';
import type { MarkdownStyles } from './styles';
import { type MarkdownNode, splitTaskNumbers } from './tree';

interface RuleProps {
  node: MarkdownNode;
  /** what stands inside the node, drawn, each with its key */
  children: ReactNode[];
  /** the nearest first */
  ancestors: readonly MarkdownNode[];
  styles: MarkdownStyles;
}
export type RenderRules = Readonly<Record<string, (props: RuleProps) => ReactNode>>;

const asView = (style: TextStyle) => style as ViewStyle;

/** Each reader's app looks up the tasks that a text names: it must not send a call for each of thousands. */
const MOST_TASKS = 30;

/** What draws each kind of node of one text. `projectNiceIds`: the projects whose tasks go by a number, "WEB|APP". */
export function createRenderRules({
  users,
  projectNiceIds = '',
}: {
  users?: readonly UserRecord[];
  projectNiceIds?: string;
}): RenderRules {
  const mark = (name: keyof MarkdownStyles) => {
    const drawMark = ({ children, styles }: RuleProps) => <Text style={styles[name]}>{children}</Text>;
    return drawMark;
  };
  const tasks = new Set<string>();
  const drawTask = (number: string, key: number) => {
    if (tasks.size < MOST_TASKS) tasks.add(number);
    return tasks.has(number) ? <TaskMention key={key} id={number} /> : number;
  };
  return {
    // Blocks
    paragraph: ({ children }) => children,
    heading: ({ children }) => children,
    inline: drawLines,
    blockquote: ({ children, styles }) => <View style={asView(styles.blockquote)}>{children}</View>,
    bullet_list: ({ children, styles }) => <View style={asView(styles.list)}>{children}</View>,
    ordered_list: ({ children, styles }) => <View style={asView(styles.list)}>{children}</View>,
    list_item: drawListItem,
    fence: drawCode,
    code_block: drawCode,
    hr: ({ styles }) => <View style={asView(styles.hr)} />,
    table: ({ children, styles }) => (
      <Wide>
        <View style={asView(styles.table)}>{children}</View>
      </Wide>
    ),
    thead: ({ children }) => children,
    tbody: ({ children }) => children,
    tr: ({ children, ancestors, styles }) => (
      <View style={[asView(styles.tableRow), ancestors[0]?.type === 'thead' && { borderTopWidth: 0 }]}>
        {children}
      </View>
    ),
    th: ({ children }) => children,
    td: ({ children }) => children,

    // Within lines
    text({ node, ancestors }) {
      const { content } = node.token;
      if (ancestors.some(({ type }) => type === 'link')) return content;
      const pieces = splitTaskNumbers(content, projectNiceIds);
      return pieces.map((piece, index) => (index % 2 ? drawTask(piece, index) : piece));
    },
    softbreak: () => '\n',
    hardbreak: () => '\n',
    emoji: ({ node }) => node.token.content,
    code_inline: ({ node, styles }) => <Text style={styles.codeInline}>{node.token.content}</Text>,
    strong: mark('strong'),
    em: mark('em'),
    s: mark('strikethrough'),
    link: ({ node, children, styles }) => {
      const url = String(node.token.attrGet('href'));
      return (
        <Text role="link" style={styles.link} onPress={() => void openUrl(url)}>
          {children}
        </Text>
      );
    },
    image: ({ node }) => node.token.content,
    mention: ({ node: { token } }) =>
      getMentionComponent(token.info as MentionKind, token.content, token.content, users),
  };
}

/** The lines of a paragraph, a heading or a table's cell. Pictures stand on lines of their own. */
function drawLines({ node, children, ancestors, styles }: RuleProps): ReactNode {
  const [owner, row] = ancestors;
  const level = owner?.type === 'heading' ? Number(owner.token.tag.slice(1)) : 0;
  const isCell = owner?.type === 'td' || owner?.type === 'th';
  const style = [
    styles.text,
    level ? styles[`heading${level}` as 'heading1'] : owner?.type === 'paragraph' && styles.paragraph,
    isCell &&
      getCellStyle(
        owner,
        row!,
        ancestors.find(({ type }) => type === 'table')!,
        styles,
      ),
  ];
  const drawText = (pieces: ReactNode[], key?: number) => (
    <Text key={key} role={level ? 'heading' : undefined} aria-level={level || undefined} style={style}>
      {pieces}
    </Text>
  );
  if (!node.children.some(({ type }) => type === 'image')) return drawText(children);

  const parts: ReactNode[] = [];
  let pieces: ReactNode[] = [];
  const endText = () => {
    if (pieces.length) parts.push(drawText(pieces, parts.length));
    pieces = [];
  };
  node.children.forEach(({ type, token }, index) => {
    if (type === 'image') {
      endText();
      parts.push(
        <Picture
          key={parts.length}
          url={String(token.attrGet('src'))}
          name={token.content}
          styles={styles}
        />,
      );
    } else if (pieces.length || type !== 'softbreak') pieces.push(children[index]);
  });
  endText();
  return parts;
}

function Picture({ url, name, styles }: { url: string; name: string; styles: MarkdownStyles }) {
  const [aspectRatio, setAspectRatio] = useState(16 / 9);
  const [isMissing, setMissing] = useState(false);
  if (isMissing) return <Text style={styles.text}>{name || url}</Text>;
  return (
    <Image
      source={url}
      accessibilityLabel={name}
      contentFit="contain"
      onError={() => setMissing(true)}
      onLoad={({ source: { width, height } }) => width && height && setAspectRatio(width / height)}
      style={[asView(styles.image) as object, { aspectRatio }]}
    />
  );
}

/** Scrolls sideways by itself when it doesn't fit, with the arrow keys too. */
const Wide = ({ children }: { children: ReactNode }) => (
  <ScrollView horizontal tabIndex={0} style={{ flexGrow: 0 }}>
    {children}
  </ScrollView>
);

function drawCode({ node, styles }: RuleProps): ReactNode {
  const { fontFamily, fontSize, lineHeight, color = styles.text.color, ...box } = styles.codeBlock;
  return (
    <View style={asView(box)}>
      <Wide>
        <Text style={{ fontFamily, fontSize, lineHeight, color }}>
          {node.token.content.replace(/\n$/, '')}
        </Text>
      </Wide>
    </View>
  );
}

function drawListItem({ node, children, styles, ancestors }: RuleProps): ReactNode {
  const isOrdered = ancestors[0]?.type === 'ordered_list';
  const icon = isOrdered ? styles.listOrderedItemIcon : styles.listUnorderedItemIcon;
  return (
    <View style={asView(styles.listItem)}>
      <Text style={[styles.text, icon]}>{isOrdered ? `${node.token.info}.` : '•'}</Text>
      <View style={asView(styles.listItemContent)}>{children}</View>
    </View>
  );
}

const LETTER_WIDTH = 8.5;
const columnWidths = new WeakMap<MarkdownNode, number[]>();

/** All cells of a column are as wide as its longest text, within bounds. */
function getColumnWidths(table: MarkdownNode): number[] {
  const known = columnWidths.get(table);
  if (known) return known;
  const widths: number[] = [];
  for (const row of table.children.flatMap(({ children }) => children)) {
    row.children.forEach((cell, column) => {
      const letters = getText(cell).length;
      widths[column] = Math.max(widths[column] ?? 48, Math.min(letters * LETTER_WIDTH + 20, 220));
    });
  }
  columnWidths.set(table, widths);
  return widths;
}

/** About what is shown: a mention's name isn't known here. */
const getText = ({ type, token, children }: MarkdownNode): string =>
  type === 'mention' ? 'Somebody Long' : children.length ? children.map(getText).join('') : token.content;

function getCellStyle(cell: MarkdownNode, row: MarkdownNode, table: MarkdownNode, styles: MarkdownStyles) {
  const width = getColumnWidths(table)[row.children.indexOf(cell)]! * PixelRatio.getFontScale();
  const textAlign = /text-align:(\w+)/.exec(
    String(cell.token.attrGet('style')),
  )?.[1] as TextStyle['textAlign'];
  return [cell.type === 'th' ? styles.tableHeaderCell : styles.tableRowCell, { width, textAlign }];
}

/** Draws nodes by their rules. A kind without a rule is an error. */
export function renderNodes(
  nodes: readonly MarkdownNode[],
  rules: RenderRules,
  styles: MarkdownStyles,
  ancestors: readonly MarkdownNode[] = [],
): ReactNode[] {
  return nodes.map((node, index) => {
    const rule = Object.hasOwn(rules, node.type) && rules[node.type];
    if (!rule) throw new Error(`${node.type} renderRule not defined.`);
    const children = renderNodes(node.children, rules, styles, [node, ...ancestors]);
    return (
      <Fragment key={index}>
        {node.emptyLines > 0 && <Text style={styles.text}>{'\n'.repeat(node.emptyLines - 1)} </Text>}
        {rule({ node, children, ancestors, styles })}
      </Fragment>
    );
  });
}
