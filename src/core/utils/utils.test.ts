import {
  cleanObject,
  convertToFormData,
  createTempId,
  debounce,
  escapeRegExp,
  getInitials,
  getListFormatter,
  isTempId,
  promiseSerial,
  removeDupes,
} from '.';

describe('removeDupes', () => {
  it('keeps the first record of each id, and every record that waits for one', () => {
    const fetched = { id: 'a', name: 'new' };
    const waiting = [{ id: null }, { id: null }, {}, {}];
    expect(removeDupes([fetched, ...waiting, { id: 'b' }, { id: 'a', name: 'old' }])).toEqual([
      fetched,
      ...waiting,
      { id: 'b' },
    ]);
  });

  it('compares by another key', () => {
    const calendars = [
      { id: '1', calendar: 'x' },
      { id: '2', calendar: 'x' },
    ];
    expect(removeDupes(calendars, ({ calendar }) => calendar)).toEqual([calendars[0]]);
  });
});

it('drops only the unset fields of a record', () => {
  const cleaned = cleanObject({ a: undefined, b: null, c: false, d: 0, e: '', f: { g: undefined } });
  expect(Object.keys(cleaned)).toEqual(['b', 'c', 'd', 'e', 'f']);
  expect('g' in cleaned.f).toBe(true);
  expect({ id: 'a', ...cleanObject(undefined) }).toEqual({ id: 'a' });
});

it('tells its temporary ids from the service’s', () => {
  const ids = Array.from({ length: 100 }, createTempId);
  expect(new Set(ids).size).toBe(100);
  expect(ids.every(isTempId)).toBe(true);
  expect(['temp_12', 'temp123', null, undefined].some(isTempId)).toBe(false);
});

it('runs a debounced function once, with the last arguments', () => {
  jest.useFakeTimers();
  const run = jest.fn();
  const search = debounce(run, 300);
  search('c');
  jest.advanceTimersByTime(299);
  search('ca');
  search('cat');
  jest.advanceTimersByTime(299);
  expect(run).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1);
  expect(run.mock.calls).toEqual([['cat']]);
  jest.useRealTimers();
});

it('runs work in a row and stops at a failure', async () => {
  const log: string[] = [];
  const work =
    (name: string, fails = false) =>
    async () => {
      log.push(`${name} starts`);
      await Promise.resolve();
      log.push(`${name} ends`);
      if (fails) throw new Error(name);
      return name;
    };
  await expect(promiseSerial([work('a'), work('b')])).resolves.toEqual(['a', 'b']);
  expect(log).toEqual(['a starts', 'a ends', 'b starts', 'b ends']);
  log.length = 0;
  await expect(promiseSerial([work('a', true), work('b')])).rejects.toThrow('a');
  expect(log).toEqual(['a starts', 'a ends']);
});

describe('convertToFormData', () => {
  const photo = { uri: 'data:image/png;base64,aGk=', name: 'photo.png', type: 'image/png' };

  it('writes values as the service reads them back', () => {
    const form = convertToFormData({
      name: 'Web',
      logo: undefined,
      subteam: null,
      on: false,
      members: ['u1'],
    });
    expect([...form.entries()]).toEqual([
      ['name', 'Web'],
      ['subteam', 'null'],
      ['on', 'false'],
      ['members', '["u1"]'],
    ]);
  });

  it('sends each file as a part of its own', () => {
    const blob = new Blob(['hello']);
    const form = convertToFormData({
      files: [photo, { ...photo, name: 'b.png', uri: 'blob:1', file: blob }],
    });
    const [first, second] = form.getAll('files') as File[];
    expect([first?.name, first?.type, first?.size]).toEqual(['photo.png', 'image/png', 2]);
    expect([second?.name, second?.size]).toEqual(['b.png', 5]);
  });

  it('refuses a file that the browser could not send', () => {
    expect(() => convertToFormData({ file: { ...photo, uri: 'blob:1' } })).toThrow('photo.png');
  });
});

it.each([
  [[], ''],
  [['Ann'], 'Ann'],
  [['Ann', 'Ben'], 'Ann and Ben'],
  [['Ann', 'Ben', 'Cleo'], 'Ann, Ben and Cleo'],
])('lists %j', (names, text) => expect(getListFormatter('en').format(names)).toBe(text));

it.each([
  ['Ann Lee Smith', 'AL'],
  ['  ann  ', 'A'],
  ['🦊 fox', '🦊F'],
  [undefined, ''],
])('shortens the name %s to %s', (name, initials) => expect(getInitials(name)).toBe(initials));

it('escapes a name so that a pattern matches it literally', () => {
  const name = 'A.(b) [c-d] $^*+?|{}\\/';
  expect(new RegExp(`^${escapeRegExp(name)}$`, 'u').test(name)).toBe(true);
  expect(new RegExp(escapeRegExp('a.b')).test('axb')).toBe(false);
});
