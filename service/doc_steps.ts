import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { Row } from './world';

/** What a step has removed and added, and how many signs stand before it: letters and tags. */
interface Replaced {
  at: number;
  removed: string;
  added: string;
}

/** A step of the editor's page. One that holds nothing but the text puts it in the place of the old one. */
export interface DocStep {
  content: string;
  /** an open page */
  writer?: string;
  /** how many steps it has made, with this one */
  number?: number;
  /** the newest step of others on which it builds; nothing when they had written nothing since the page began */
  seen?: number;
  replaced?: Replaced;
}

interface PageFunctions {
  compare(before: string, now: string): Replaced;
  replace(html: string, step: Replaced): string;
  move(step: Replaced, other: Replaced, isFirst: boolean): Replaced;
}

const page = readFileSync(path.join(__dirname, 'doc_editor.html'), 'utf8');
const script = /<script[^>]* id="steps">(.*?)<\/script>/s.exec(page)![1];
const { compare, replace, move }: PageFunctions = new Function(
  `${script}; return { compare, replace, move };`,
)();

interface TakenStep {
  revision: number;
  writer: string;
  replaced: Replaced;
}

interface Writer {
  /** the number of its newest step */
  taken: number;
  /** what others have written since, as it would have to be on the writer's own text */
  news: TakenStep[];
}

interface History {
  steps: TakenStep[];
  writers: Map<string, Writer>;
}

const histories = new WeakMap<Row, History>();

const LONGEST_HISTORY = 1000;

const undo = (html: string, { at, removed, added }: Replaced) =>
  replace(html, { at, removed: added, added: removed });

/** What has been written since the doc had that text. */
function findNews({ steps }: History, now: string, before: string): TakenStep[] {
  let text = now;
  for (let index = steps.length; ; index -= 1) {
    if (text === before) return steps.slice(index);
    if (!index) return [];
    text = undo(text, steps[index - 1]!.replaced);
  }
}

/** Moves the step to where its place is by now. Gives the doc's text with it, and what else its writers must know. */
export function takeStep(doc: Row, { content, writer = '', number = 0, seen = 0, replaced }: DocStep) {
  const history: History = histories.get(doc) ?? { steps: [], writers: new Map() };
  histories.set(doc, history);
  const { steps, writers } = history;
  const revision = (steps.at(-1)?.revision ?? 0) + 1;
  const before: string = doc.content;
  let moved = replaced ?? compare(before, content);
  if (replaced) {
    const { news } = writers.get(writer) ?? { news: findNews(history, before, undo(content, replaced)) };
    const unseen = news.filter((step) => step.revision > seen);
    const next = unseen.map((other) => {
      const isFirst = writer < other.writer;
      const own = moved;
      moved = move(own, other.replaced, isFirst);
      return { ...other, replaced: move(other.replaced, own, !isFirst) };
    });
    writers.set(writer, { taken: number, news: next });
  }

  // The page's own text may lack what a break has kept from it.
  const text = replaced ? replace(before, moved) : content;
  const step = { revision, writer, replaced: moved };
  steps.push(step);
  if (steps.length > LONGEST_HISTORY) steps.shift();
  for (const [id, { news }] of writers) {
    if (id !== writer) news.push(step);
    if (news.length > LONGEST_HISTORY) writers.delete(id); // a page that was closed long ago
  }
  const taken = Object.fromEntries([...writers].map(([id, one]) => [id, one.taken]));
  return { ...step, content: text, taken };
}
