import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { Page } from 'playwright-core';

const axe = readFileSync(createRequire(__filename).resolve('axe-core/axe.min.js'), 'utf8');
const RULES = ['wcag2a', 'wcag2aa', 'wcag21aa', 'wcag22aa'];

/**
 * Everybody can use what the page shows now, in light and in dark: names, roles, contrast and sizes. For the screens
 * that a test walks anyway, once nothing moves any more.
 */
export async function checkAccess(page: Page) {
  await page.evaluate(axe);
  const found: string[] = [];
  for (const colorScheme of ['light', 'dark'] as const) {
    await page.emulateMedia({ colorScheme });
    await page.waitForTimeout(300); // until the new colours are drawn
    const problems = await page.evaluate(async (rules) => {
      const { violations } = await (window as any).axe.run(document, { runOnly: rules });
      return violations.flatMap(({ id, nodes }: any) =>
        nodes.map((node: any) => `${id}: ${node.html.slice(0, 200)}`),
      ) as string[];
    }, RULES);
    found.push(...problems.map((problem) => `${colorScheme}, ${problem}`));
  }
  await page.emulateMedia({ colorScheme: null });
  assert.deepEqual(found, []);
}
