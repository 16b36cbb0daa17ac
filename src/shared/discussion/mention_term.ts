import { getInputAfterTrigger } from '../mentions';
import { BOUNDARY } from './mention_texts';

const STARTS_WORD = /(^|[\s\u200b])$/;

export interface Chosen {
  at: number;
  name: string;
}

interface Typed {
  text: string;
  caret: number;
  /** everything that can be mentioned */
  names: readonly string[];
  /** the last mention that was chosen from the panel, and where its trigger stands */
  chosen?: Chosen | null;
  trigger?: string;
}

/** What is being typed of a mention; null when there is none, or when it is complete. */
export function getMentionTerm({ text, caret, names, chosen, trigger = '@' }: Typed): string | null {
  const at = caret > 0 ? text.lastIndexOf(trigger, caret - 1) : -1;
  if (at < 0 || !STARTS_WORD.test(text.slice(0, at))) return null;
  if (at === chosen?.at && text.startsWith(chosen.name, at + trigger.length)) return null;
  const term = getInputAfterTrigger(text, caret, trigger);
  if (!term) return term;

  const rest = text.slice(at + trigger.length);
  const isWhole = (name: string) => rest.startsWith(name) && startsWithBoundary(rest.slice(name.length));
  const complete = names.filter(isWhole).sort((a, b) => b.length - a.length)[0];
  if (!complete) return term;
  // With Ann in the team, "@Ann" may still become Anna or Ann Lee.
  const typed = term.toLowerCase();
  const mayGrow = names.some((name) => name.length > complete.length && name.toLowerCase().startsWith(typed));
  return mayGrow ? term : null;
}

const FIRST_BOUNDARY = new RegExp(`^${BOUNDARY.source}`, 'u');
const startsWithBoundary = (text: string) => FIRST_BOUNDARY.test(text);

/** The same mention in the text as it is now: what is typed before it moves it. */
export function followChosen(chosen: Chosen | null, before: string, after: string): Chosen | null {
  if (!chosen || after.startsWith(before.slice(0, chosen.at + 1))) return chosen;
  const at = chosen.at + after.length - before.length;
  return at >= 0 && after.slice(at) === before.slice(chosen.at) ? { ...chosen, at } : null;
}
