import { MentionSuggestionType } from '@/core/enums';
import { followChosen, getMentionTerm } from './mention_term';
import { getMentionWords, readBackMentions, serializeMentions } from './mention_texts';
import { getSuggestedName } from './suggestions';

const users = [
  { id: 'u_ann0000', name: 'Ann' },
  { id: 'u_anna000', name: 'Anna' },
  { id: 'u_annlee0', name: 'Ann Lee' },
  { id: 'u_double0', name: 'Anna' },
  { id: 'u_mail000', name: '', email: 'leo@a.org' },
  { id: 'u_odd0000', name: 'Q? (new)' },
];
const labels = [
  { id: 'l_design0', name: 'Design' },
  { id: 'l_team000', name: 'Ann Lee team' },
] as never;
const words = getMentionWords(users, labels);

it.each([
  ['@Ann, @Anna and @Ann Lee', '<@u_ann0000>, <@u_anna000> and <@u_annlee0>'],
  ['@Ann Lee team: @Design!', '<~l_team000>: <~l_design0>!'],
  ['@everyone go to @hereford @here', '<@everyone> go to @hereford <@here>'],
  ['@leo@a.org (@Ann) me@Ann.org', '<@u_mail000> (@Ann) me@Ann.org'],
  ['@Annabel `@Ann` @Q? (new)', '@Annabel `@Ann` <@u_odd0000>'],
])('writes %s', (typed, stored) => expect(serializeMentions(typed, words)).toBe(stored));

it.each([
  ['<@u_ann0000> and <@u_annlee0>', '@Ann and @Ann Lee'],
  ['<@u_double0> has a namesake', '@Anna\u{e0101} has a namesake'],
  ['<@u_ann0000> Lee', '<@u_ann0000> Lee'],
  ['<@u_ann0000>a (<@u_ann0000>)', '<@u_ann0000>a (<@u_ann0000>)'],
  ['`<@u_ann0000>` <@nobody00> <@here>', '`<@u_ann0000>` <@nobody00> <@here>'],
  ['<~l_design0>, <@u_mail000>', '@Design, @leo@a.org'],
])('reads %s back for an edit, and saves the same', (stored, typed) => {
  expect(readBackMentions(stored, words)).toBe(typed);
  expect(serializeMentions(typed, words)).toBe(stored);
});

it('means the one of two namesakes who was chosen, also when the list has another order', () => {
  const choose = (id: string) =>
    getSuggestedName({ type: MentionSuggestionType.user, id, text: 'Anna' }, words);
  const text = `@${choose('u_double0')} and @${choose('u_anna000')}, @Anna`;
  const other = getMentionWords([...users].reverse(), labels);
  expect(serializeMentions(text, words)).toBe('<@u_double0> and <@u_anna000>, <@u_anna000>');
  expect(serializeMentions(text, other)).toBe('<@u_double0> and <@u_anna000>, <@u_double0>');
});

const names = ['everyone', 'Ann', 'Anna', 'Ann Lee', 'Dana Kent'];
const find = (text: string, chosen?: { at: number; name: string }) => {
  const caret = text.indexOf('|');
  return getMentionTerm({ text: text.replace('|', ''), caret, names, chosen });
};

it.each([
  ['Hi @|', ''],
  ['@Dana K|', 'Dana K'],
  ['@Ann|', 'Ann'], // may become Anna or Ann Lee
  ['@Ann |', 'Ann '],
  ['@Ann L|', 'Ann L'],
  ['@Ann is here|', null],
  ['@Dana Kent|', null],
  ['@dana kent|', 'dana kent'],
  ['@Dana| Kent', null],
  ['ann@exa|mple.org and @Ann', null],
  ['me|', null],
])('finds what is being typed in "%s"', (text, term) => expect(find(text)).toBe(term));

it('takes a chosen mention for complete until its name changes, wherever it moves', () => {
  const chosen = { at: 3, name: 'Ann' };
  expect(find('Hi @Ann |', chosen)).toBeNull();
  expect(find('Hi @An|', chosen)).toBe('An');
  expect(followChosen(chosen, 'Hi @Ann ', 'Hi there @Ann ')).toEqual({ at: 9, name: 'Ann' });
  expect(followChosen(chosen, 'Hi @Ann ', 'Hi @Ann L')).toBe(chosen);
});
