import { toWebAddress } from './web_address';

it.each([
  ['example.com/map?a=1', 'https://example.com/map?a=1'],
  ['//example.com', 'https://example.com/'],
  [' HTTP://example.com/a ', 'http://example.com/a'],
  ['localhost:3001/figures.html', 'https://localhost:3001/figures.html'],
  ['javascript:alert(1)', null],
  ['javascript://example.com/%0aalert(1)', null],
  ['data:text/html,<script>', null],
  ['file:///etc/passwd', null],
  ['', null],
])('loads %j from %j', (given, address) => expect(toWebAddress(given)).toBe(address));
