// Figures, not checks. `npm run bench -- tasks chat` measures only the screens with those names.
import { readdirSync } from 'node:fs';
import path from 'node:path';
import './grouping';
import './selectors';
import './store';
import { SLOW } from './browser';

async function measureScreens() {
  const wanted = process.argv.slice(2);
  const names = readdirSync(path.join(__dirname, 'screens')).map((file) => path.parse(file).name);
  console.log(`\nThe app in a browser, at this machine's speed and ${SLOW} times slower`);
  // One after another: side by side they would slow each other down.
  for (const name of names) {
    if (wanted.length && !wanted.includes(name)) continue;
    const { measure } = await import(`./screens/${name}`);
    await measure();
  }
}

void measureScreens();
