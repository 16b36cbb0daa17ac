import { getTextPermission } from '@/domain/docs/members';
import { readPageMessage, encodeMessageData } from './doc_page';
import { getViewerAddress } from './external_doc';
import { generateOnMessageFunction } from '@/ui/editor_script';

it('hands the page every character as it is', () => {
  const message = { type: 'changes', changes: 'a `b` ${c} \\ "d" \\n \n %' };
  const handleRNMessage = jest.fn();
  Object.assign(window, { handleRNMessage });
  new Function(generateOnMessageFunction(message))();
  expect(JSON.parse(handleRNMessage.mock.calls[0][0])).toEqual(message);
});

it.each([
  [{ type: 'log' }, undefined],
  ['%', undefined],
  ['nothing', undefined],
  ['null', undefined],
  [encodeURIComponent(encodeMessageData({ type: 'log', data: 'ü%' })), { type: 'log', data: 'ü%' }],
])('reads from the page %j', (text, message) => expect(readPageMessage(text)).toEqual(message));

it('lets members write whose entry says nothing else', () => {
  const members = [{ id: 'a', permission: 'view' }, { id: 'b' }] as any;
  expect(['a', 'b', 'c'].map((id) => getTextPermission(members, id))).toEqual(['view', 'edit', 'view']);
});

it.each([
  [{ type: 'google', subtype: 'spreadsheet', external_id: '1' }, /\/spreadsheets\/d\/1\?rm=minimal$/],
  [{ type: 'google', subtype: 'presentation', external_id: '1' }, /\/presentation\/d\/1\?rm=minimal$/],
  [{ type: 'microsoft', external_id: 'A!1' }, /\/embed\?cid=A!1&resid=A!1&em=2$/],
  [{ type: 'google', external_id: '1' }, undefined],
  [{ type: 'google', subtype: 'document' }, undefined],
] as const)('shows %j in its own viewer', (doc, address) => {
  if (address) expect(getViewerAddress(doc)).toMatch(address);
  else expect(getViewerAddress(doc)).toBeUndefined();
});
