interface Change {
  /** the base's lines from `start` up to `end` have become `lines` */
  start: number;
  end: number;
  lines: string[];
}

function findChange(base: string[], text: string[]): Change {
  const most = Math.min(base.length, text.length);
  let start = 0;
  while (start < most && base[start] === text[start]) start += 1;
  let kept = 0;
  while (kept < most - start && base[base.length - 1 - kept] === text[text.length - 1 - kept]) kept += 1;
  return { start, end: base.length - kept, lines: text.slice(start, text.length - kept) };
}

/**
 * Two people have changed the same text: gives one with both changes. Where they have changed the same lines, it has
 * those of both, theirs first.
 */
export function mergeTexts(base: string, theirs: string, mine: string): string {
  if (theirs === base || theirs === mine) return mine;
  if (mine === base) return theirs;
  const lines = base.split('\n');
  const changes = [theirs, mine].map((text) => findChange(lines, text.split('\n')));
  const [first, second] = [...changes].sort((a, b) => a.start - b.start || a.end - b.end) as [Change, Change];
  const end = Math.max(first.end, second.end);
  const changed =
    first.end <= second.start
      ? [...first.lines, ...lines.slice(first.end, second.start), ...second.lines]
      : changes.flatMap((change) => [
          ...lines.slice(first.start, change.start),
          ...change.lines,
          ...lines.slice(change.end, end),
        ]);
  return [...lines.slice(0, first.start), ...changed, ...lines.slice(end)].join('\n');
}
