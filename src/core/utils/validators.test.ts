import {
  getPasswordErrors,
  validateDate,
  validateEmail,
  validateOptionalDate,
  validateUrl,
} from './validators';

const long = (length: number) => 'a'.repeat(length);

it.each([
  ['ana@acme.test', true],
  ["first.last+tag_o'neil@mail.acme-shop.co", true],
  [`${long(64)}@acme.test`, true],
  ['', false],
  ['ana', false],
  ['ana@acme', false],
  ['@acme.test', false],
  [' ana@acme.test', false],
  ['ana@acme.test ', false],
  ['an a@acme.test', false],
  ['ana..b@acme.test', false],
  ['ana@b@acme.test', false],
  ['ana@acme..test', false],
  ['ana@-acme.test', false],
  ['ana@acme.t', false],
  ['ana@10.0.0.1', false],
  [`${long(65)}@acme.test`, false],
  [`ana@${long(64)}.test`, false],
  [`ana@${`${long(60)}.`.repeat(4)}${long(7)}`, false], // 255 characters
])('e-mail address %j: %s', (text, valid) => expect(validateEmail(text)).toBe(valid));

it.each([
  ['see acme.test/plan for more', true],
  ['https://acme.test', true],
  ['no address here', false],
])('a web address in %j: %s', (text, valid) => expect(validateUrl(text)).toBe(valid));

it('takes a date, or none where it is optional', () => {
  expect([validateDate('2024-02-29'), validateDate('soon'), validateDate(null)]).toEqual([
    true,
    false,
    false,
  ]);
  expect([validateOptionalDate(''), validateOptionalDate('soon')]).toEqual([true, false]);
});

it.each([
  ['Secret#1', undefined, []],
  ['Secret#', undefined, ['min', 'digits']],
  [`Aa#1${long(44)}`, undefined, []],
  [`Aa#1${long(45)}`, undefined, ['max']],
  ['', undefined, ['min', 'uppercase', 'lowercase', 'symbols', 'digits']],
  ['Ana1@acme.test', undefined, ['oneOf']],
  ['Secret#1', 'Secret#2', ['match']],
])('password %j, repeated as %j, breaks %j', (password, confirmation, rules) =>
  expect(getPasswordErrors(password, confirmation, ['Ana1@acme.test'])).toEqual(rules),
);
