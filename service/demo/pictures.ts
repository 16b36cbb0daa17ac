import { keepFileAt } from '../call';
import type { World } from '../world';

// Drawn here, so that the demo needs no outside addresses.

const svg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${content}</svg>`;

const rect = (x: number, y: number, width: number, height: number, fill: string, round = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${round}" fill="${fill}"/>`;
const circle = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`;
const shape = (path: string, fill: string) => `<path d="${path}" fill="${fill}"/>`;

interface Face {
  back: string;
  skin: string;
  hair: string;
  shirt: string;
  long?: boolean;
}

const face = ({ back, skin, hair, shirt, long }: Face) =>
  svg(
    160,
    160,
    rect(0, 0, 160, 160, back) +
      (long ? shape('M44 70a36 36 0 0 1 72 0v52H44z', hair) : '') +
      shape('M22 160c2-34 26-46 58-46s56 12 58 46z', shirt) +
      rect(68, 92, 24, 30, skin, 12) +
      circle(80, 72, 29, skin) +
      shape('M50 70c-2-30 14-42 32-41 20 0 31 15 28 40-9-5-13-12-15-20-10 9-27 13-45 21z', hair),
  );

const mug = (back: string, table: string, cup: string) =>
  svg(
    800,
    600,
    rect(0, 0, 800, 600, back) +
      circle(610, 150, 74, '#ffffff55') +
      rect(0, 420, 800, 180, table) +
      '<ellipse cx="380" cy="474" rx="190" ry="26" fill="#00000022"/>' +
      shape('M262 270h236l-20 168c-3 20-18 30-38 30H320c-20 0-35-10-38-30z', cup) +
      `<path d="M494 306c66-10 70 92-10 92" fill="none" stroke="${cup}" stroke-width="24"/>` +
      '<ellipse cx="380" cy="272" rx="118" ry="22" fill="#5a3a28"/>' +
      '<path d="M340 224c-20-28 20-44 0-74M410 224c-20-28 20-44 0-74" fill="none" stroke="#ffffff99" stroke-width="10" stroke-linecap="round"/>',
  );

const hall = svg(
  800,
  600,
  rect(0, 0, 800, 600, '#bcd3dd') +
    rect(0, 470, 800, 130, '#7f8f7a') +
    shape('M90 250 400 120l310 130v230H90z', '#a4563f') +
    shape('M70 256 400 112l330 144-14 24L400 146 84 280z', '#54302a') +
    [150, 270, 480, 600].map((x) => rect(x, 300, 70, 90, '#f3dfae', 4)).join('') +
    rect(362, 330, 88, 150, '#3c2a26', 6) +
    rect(560, 90, 44, 110, '#6b6f73') +
    circle(582, 70, 22, '#ffffffaa') +
    circle(612, 44, 30, '#ffffff88'),
);

const layout = svg(
  800,
  600,
  rect(0, 0, 800, 600, '#eef0f2') +
    rect(90, 60, 620, 480, '#ffffff', 14) +
    rect(90, 60, 620, 54, '#27444f', 14) +
    rect(120, 146, 560, 170, '#d9e6e3', 8) +
    circle(590, 230, 54, '#c8553d') +
    [0, 1, 2].map((index) => rect(120 + index * 192, 342, 176, 110, '#f1ece4', 8)).join('') +
    [0, 1, 2].map((index) => rect(120 + index * 192, 470, 120, 12, '#c3c9ce', 6)).join('') +
    rect(146, 190, 260, 22, '#27444f', 8) +
    rect(146, 230, 190, 14, '#7d9099', 7),
);

/** A few seconds of soft notes: there is nobody here to speak. */
function voice(seconds: number): Buffer {
  const rate = 8000;
  const samples = Buffer.alloc(rate * seconds);
  const notes = [220, 262, 330, 294, 247];
  for (let at = 0; at < samples.length; at++) {
    const beat = (at / rate) * 2;
    const note = notes[Math.floor(beat) % notes.length]!;
    samples[at] = 128 + 40 * (1 - (beat % 1)) * Math.sin((2 * Math.PI * note * at) / rate);
  }
  const header = Buffer.alloc(44);
  header.write('RIFF');
  header.writeUInt32LE(36 + samples.length, 4);
  header.write('WAVEfmt ', 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(rate, 24);
  header.writeUInt32LE(rate, 28);
  header.writeUInt16LE(1, 32);
  header.writeUInt16LE(8, 34);
  header.write('data', 36);
  header.writeUInt32LE(samples.length, 40);
  return Buffer.concat([header, samples]);
}

/** A one-page PDF with a few lines of text. */
function pdf(lines: string[]): Buffer {
  const text = lines.map((line, index) => `1 0 0 1 72 ${760 - index * 24} Tm (${line}) Tj`).join(' ');
  const stream = `BT /F1 14 Tf ${text} ET`;
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>',
    `<</Length ${stream.length}>>stream\n${stream}\nendstream`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>',
  ];
  let body = '%PDF-1.4\n';
  const offsets = objects.map((object, index) => {
    const offset = body.length;
    body += `${index + 1} 0 obj${object}endobj\n`;
    return String(offset).padStart(10, '0');
  });
  const table = offsets.map((offset) => `${offset} 00000 n \n`).join('');
  const end = `trailer<</Size 6/Root 1 0 R>>\nstartxref\n${body.length}\n%%EOF`;
  return Buffer.from(`${body}xref\n0 6\n0000000000 65535 f \n${table}${end}`);
}

/** A cup with rising steam. With 128 colours every pixel is one byte, so the image needs no real packing. */
function steamingCup(): Buffer {
  const [width, height, frames] = [96, 72, 6];
  const colors = ['#cfe0dc', '#8b5e43', '#f6f1e7', '#ffffff', '#5a3a28'];
  const colorAt = (x: number, y: number, frame: number) => {
    if (x > 32 && x < 60 && y > 34 && y < 58) return y < 38 ? 4 : 2;
    if (Math.hypot(x - 60, y - 45) < 8 && Math.hypot(x - 60, y - 45) > 4) return 2;
    if (y > 54) return 1;
    const steam = [38, 46, 54].some((start) => Math.abs(x - start - 3 * Math.sin(y / 4 + frame)) < 1.5);
    return steam && y > 12 + frame && y < 32 ? 3 : 0;
  };
  const word = (value: number) => [value & 255, value >> 8];
  const palette = Array.from({ length: 128 }, (_, index) => [
    ...Buffer.from((colors[index] ?? '#000000').slice(1), 'hex'),
  ]);
  const bytes = [...Buffer.from('GIF89a'), ...word(width), ...word(height), 0xf6, 0, 0, ...palette.flat()];
  bytes.push(0x21, 0xff, 11, ...Buffer.from('NETSCAPE2.0'), 3, 1, 0, 0, 0);
  for (let frame = 0; frame < frames; frame++) {
    bytes.push(0x21, 0xf9, 4, 0, ...word(14), 0, 0, 0x2c, 0, 0, 0, 0, ...word(width), ...word(height), 0, 7);
    for (let start = 0; start < width * height; start += 96) {
      // Each row begins with the code that empties the decoder's table, before codes could grow longer.
      const row = Array.from({ length: 96 }, (_, x) => colorAt(x, start / 96, frame));
      bytes.push(97, 128, ...row);
    }
    bytes.push(1, 129, 0);
  }
  return Buffer.from([...bytes, 0x3b]);
}

const keep = (name: string, type: string, content: string | Buffer) => ({
  name,
  type,
  bytes: Buffer.from(content as string),
});
const picture = (name: string, content: string) => keep(`${name}.svg`, 'image/svg+xml', content);

const files = {
  mara: picture(
    'mara',
    face({ back: '#cfe0dc', skin: '#f0c7a6', hair: '#8a4b2a', shirt: '#27444f', long: true }),
  ),
  ana: picture(
    'ana',
    face({ back: '#f0d9c4', skin: '#c98f68', hair: '#2d211f', shirt: '#c8553d', long: true }),
  ),
  jonas: picture('jonas', face({ back: '#d5dbe8', skin: '#f3d2b8', hair: '#c79a4b', shirt: '#4a6074' })),
  logo: picture('logo', svg(160, 160, rect(0, 0, 160, 160, '#27444f') + circle(80, 80, 42, '#e8b872'))),
  cup: picture('Cup on the counter', mug('#cfe0dc', '#8b5e43', '#f6f1e7')),
  pumpkin: picture('Pumpkin latte', mug('#f3d9ba', '#6d4a3a', '#c8553d')),
  hall: picture('The hall from outside', hall),
  layout: picture('Home page, third draft', layout),
  voice: keep('Voice message.wav', 'audio/wav', voice(6)),
  figures: keep(
    'shop-figures.html',
    'text/html; charset=utf-8',
    '<!doctype html><meta name="viewport" content="width=device-width"><title>Shop figures</title>' +
      '<style>body{font:16px/1.5 system-ui;margin:24px;color:#27444f}div{background:#0f8b8d;height:20px;margin:4px 0 16px}' +
      '</style><h1>Orders this week</h1>' +
      [
        ['Mon', 42],
        ['Tue', 51],
        ['Wed', 47],
        ['Thu', 63],
        ['Fri', 88],
      ]
        .map(([name, orders]) => `${name} ${orders}<div style="width:${orders}%"></div>`)
        .join(''),
  ),
  gif: keep('steaming-cup.gif', 'image/gif', steamingCup()),
  offer: keep(
    'Offer for the roaster.pdf',
    'application/pdf',
    pdf([
      'Offer for a drum roaster, 15 kg',
      'Delivery within 10 weeks',
      '38,400 EUR, set up and first service included',
    ]),
  ),
  prices: keep(
    'Wholesale prices.csv',
    'text/csv',
    'Blend,250 g,1 kg\nHarbour,7.90,27.50\nLighthouse,8.40,29.00\n',
  ),
  notes: keep(
    'Tasting notes.txt',
    'text/plain',
    'Lot 14: cherry, cocoa, a little thin.\nLot 15: plum, honey. Our favourite.\n',
  ),
};

export type Pictures = Record<keyof typeof files, { name: string; size: number; url: string }>;

/** Puts the demo's files into the service and gives their addresses. */
export function keepPictures(world: World): Pictures {
  const kept = Object.entries(files).map(([key, { name, type, bytes }]) => [
    key,
    { name, size: bytes.length, url: keepFileAt(world, name, type, bytes) },
  ]);
  return Object.fromEntries(kept);
}
