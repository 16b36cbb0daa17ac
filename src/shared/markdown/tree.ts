import { weakMapMemoize } from 'reselect';
import type { Token } from './parser';

export interface MarkdownNode {
  type: string;
  token: Token;
  children: MarkdownNode[];
  /** empty lines that the author has put before a block, beyond the usual distance */
  emptyLines: number;
}

const TEXT_LIKE = ['text', 'text_special'];

/** The parser's flat list of tokens as a tree. `source` is the text that it has read. */
export function buildTree(tokens: readonly Token[], source: string): MarkdownNode[] {
  const lines = source.split(/\r\n?|\n/);
  const roots: MarkdownNode[] = [];
  const open: MarkdownNode[] = [];
  for (const token of tokens) {
    if (token.nesting < 0) {
      open.pop();
      continue;
    }
    const siblings = open.at(-1)?.children ?? roots;
    const node = {
      type: TEXT_LIKE.includes(token.type) ? 'text' : token.type.replace(/_open$/, ''),
      token,
      children: token.type === 'inline' ? buildTree(token.children ?? [], '') : [],
      emptyLines: token.map && siblings.length ? countEmptyLines(lines, token.map[0]) : 0,
    };
    siblings.push(node);
    if (token.nesting > 0) open.push(node);
  }
  return roots;
}

/** One empty line parts two blocks, and any two further ones show as two. */
function countEmptyLines(lines: readonly string[], blockStart: number): number {
  let first = blockStart;
  while (first > 0 && !lines[first - 1]!.trim()) first -= 1;
  return 2 * Math.floor((blockStart - first) / 2);
}

/** Kept, since a team can have hundreds of projects: to build it takes far longer than to use it. */
const getTaskNumber = weakMapMemoize((projects: string) => {
  const names = projects.split('|').map((name) => name.replace(/[.*+?^${}()[\]\\]/g, '\\$&'));
  return new RegExp(`(?<![\\p{L}\\p{N}_-])((?:${names.join('|')})-\\d+)(?![\\p{L}\\p{N}_-])`, 'u');
});

/** A text in pieces: every second one is a task's number, such as "WEB-12". `projects`: "WEB|APP". */
export function splitTaskNumbers(text: string, projects: string): string[] {
  return projects && /-\d/.test(text) ? text.split(getTaskNumber(projects)) : [text];
}
