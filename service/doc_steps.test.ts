/** @jest-environment node */
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { JSDOM } from 'jsdom';
import { takeStep, type DocStep } from './doc_steps';
import type { Row } from './world';

const editor = readFileSync(path.join(__dirname, 'doc_editor.html'), 'utf8');

/** An open page with what is on its way between it and the service. */
function openPage(doc: Row) {
  const sent: DocStep[] = [];
  const news: object[] = [];
  const { window } = new JSDOM(editor, {
    runScripts: 'dangerously',
    beforeParse: (page) => {
      page.document.queryCommandState = () => false;
      page.document.queryCommandValue = () => '';
      Object.assign(page, {
        ReactNativeWebView: {
          postMessage(message: string) {
            const { type, data } = JSON.parse(decodeURIComponent(decodeURIComponent(message)));
            if (type === 'changes') sent.push(data);
          },
        },
      });
    },
  });
  const encode = (value: unknown) => encodeURIComponent(JSON.stringify(value));
  const tell = (message: object) => (window as any).handleRNMessage(JSON.stringify(message));
  const begin = (content: string) =>
    tell({ type: 'init', value: encode(content), permission: 'edit', theme: 'light' });
  begin(doc.content);
  const text = window.document.getElementById('text')!;
  text.tabIndex = 0; // jsdom gives a text that can be edited no focus
  return {
    window,
    sent,
    news,
    text,
    begin,
    hear: () => news.length && tell({ type: 'changes', changes: encode(news.shift()) }),
    /** Puts the caret behind these words. */
    click(words: string) {
      text.focus();
      const nodes = window.document.createTreeWalker(text, 4);
      while (nodes.nextNode()) {
        const place = nodes.currentNode.textContent!.indexOf(words);
        if (place >= 0) return window.getSelection()!.collapse(nodes.currentNode, place + words.length);
      }
      throw new Error(`There is no "${words}"`);
    },
    type(letter: string) {
      const selection = window.getSelection()!;
      const place = selection.getRangeAt(0);
      const node = window.document.createTextNode(letter);
      place.insertNode(node);
      selection.collapse(node, letter.length);
      text.dispatchEvent(new window.Event('input'));
    },
    /** As when words are made bold, or typed over. */
    change(edit: (html: string) => string) {
      text.innerHTML = edit(text.innerHTML);
      text.dispatchEvent(new window.Event('input'));
    },
  };
}
type OpenPage = ReturnType<typeof openPage>;

function take(doc: Row, page: OpenPage, pages: OpenPage[]) {
  const step = page.sent.shift();
  if (!step) return;
  const told = takeStep(doc, step);
  doc.content = told.content;
  for (const other of pages) if (other !== page) other.news.push(told);
}

/** The same order of events in each run. */
function createDice(seed: number) {
  let state = seed;
  return (sides: number) => {
    state = (state * 48271) % 2147483647;
    return state % sides;
  };
}

const WORDS = ['ABCDEFGH', 'abcdefgh', '12345678'];

it.each([
  ['in different places', ['One', 'Two', 'Three']],
  ['in the same place', ['Two', 'Two', 'Two']],
])('loses no letter of those who write %s at once', (_, places) => {
  for (let seed = 1; seed <= 15; seed += 1) {
    const doc: Row = { id: 'd', content: '<p>One &amp; all</p><p>Two</p><ul><li>Three</li></ul>' };
    const pages = places.map(() => openPage(doc));
    pages.forEach((page, index) => page.click(places[index]!));
    const left = WORDS.map((word) => [...word]);
    const roll = createDice(seed);
    while (left.some(({ length }) => length) || pages.some(({ sent, news }) => sent.length || news.length)) {
      const index = roll(pages.length);
      const page = pages[index]!;
      const event = roll(3);
      if (event === 0 && left[index]!.length) page.type(left[index]!.shift()!);
      if (event === 1) take(doc, page, pages);
      if (event === 2) page.hear();
    }
    for (const { text } of pages) expect(text.innerHTML).toBe(doc.content);
    for (const word of WORDS) expect(doc.content).toContain(word);
  }
});

it('comes to one text, whatever is replaced at once', () => {
  const edits = [
    (html: string) => html.replace('two', '<b>two</b>'),
    (html: string) => html.replace('two', 'two and a half'),
    (html: string) => html.replace(/<p>.*?<\/p>/, ''),
    (html: string) => html.replace('one', 'one</p><p>'),
    (html: string) => `${html}<p>four</p>`,
  ];
  for (let seed = 1; seed <= 20; seed += 1) {
    const doc: Row = { id: 'd', content: '<p>one two three</p><p>one two three</p>' };
    const pages = [openPage(doc), openPage(doc), openPage(doc)];
    const roll = createDice(seed);
    let left = 8;
    while (left || pages.some(({ sent, news }) => sent.length || news.length)) {
      const page = pages[roll(pages.length)]!;
      const event = roll(3);
      if (event === 0 && left) {
        page.change(edits[roll(edits.length)]!);
        left -= 1;
      }
      if (event === 1) take(doc, page, pages);
      if (event === 2) page.hear();
    }
    const { innerHTML } = openPage(doc).text; // with every tag closed
    for (const { text } of pages) expect([seed, text.innerHTML]).toEqual([seed, innerHTML]);
  }
});

it('leaves the text alone while a keyboard is composing a word', async () => {
  const doc: Row = { id: 'd', content: '<p>one</p>' };
  const page = openPage(doc);
  const tell = (type: string) => page.text.dispatchEvent(new page.window.Event(type));
  tell('compositionupdate');
  page.news.push({ content: '<p>two</p>' }, { content: '<p>three</p>' });
  page.hear();
  page.hear();
  expect(page.text.innerHTML).toBe('<p>one</p>');
  tell('compositionend');
  await new Promise((resolve) => page.window.setTimeout(resolve));
  expect(page.text.innerHTML).toBe('<p>three</p>');
});

it('counts a step as the whole text when it says no more', () => {
  const doc: Row = { id: 'd', content: '<p>one</p>' };
  const page = openPage(doc);
  page.click('one');
  page.type('!');
  page.news.push({ content: '<p>two</p>' });
  page.hear();
  expect(page.text.innerHTML).toBe('<p>two</p>');
  expect(takeStep(doc, { content: '<p>three</p>' }).content).toBe('<p>three</p>');
});

it('leaves the caret at its place after a break in which others have written', () => {
  const doc: Row = { id: 'd', content: '<p>one</p><p>two</p>' };
  const [page, other] = [openPage(doc), openPage(doc)];
  page.click('two');
  other.click('one');
  other.type(' and a half');
  take(doc, other, []); // the page hears nothing of it
  other.type('!');
  take(doc, other, [page]);
  page.hear();
  page.type(',');
  expect(page.text.innerHTML).toBe('<p>one and a half!</p><p>two,</p>');

  page.begin('<p>one!</p><p>two,</p>'); // the app begins anew
  page.type('!');
  expect(page.text.innerHTML).toBe('<p>one!</p><p>two,!</p>');
});

it('loses no letter when a page hears of an old step only after it has begun anew', () => {
  const doc: Row = { id: 'd', content: '<p>one</p><p>two</p>' };
  const [page, other] = [openPage(doc), openPage(doc)];
  page.click('two');
  other.click('one');
  const write = (letter: string) => {
    page.type(letter);
    take(doc, page, []);
  };
  other.type('!');
  take(doc, other, [page]);
  write('a');
  page.begin(doc.content);
  write('b');
  page.hear();
  write('c');
  for (const letter of '!abc') expect(doc.content).toContain(letter);
});
