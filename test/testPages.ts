import { readdirSync, readFileSync } from 'node:fs';
import { bindings } from '../scripts/layers.mjs';

const ending = '.browser.test.ts';

/** These folders of `test` use the phone's binding, though their names don't say so. */
const phoneFolders = ['marketplace', 'reports'];

/** A mock replaces a module for its whole page, and a cold test needs one that has loaded nothing yet. */
const needsOwnPage = (file: string) =>
  file.endsWith(`.cold${ending}`) || /\bvi\.mock\(/.test(readFileSync(file, 'utf8'));

function pageOf(file: string): string {
  if (needsOwnPage(file)) return 'alone';
  const folder = file.replace(/^(src|test\/suites|test)\//, '');
  if (phoneFolders.some((name) => file.startsWith(`test/${name}/`))) return 'phone';
  return bindings.find((binding) => folder.startsWith(binding)) ?? 'foundation';
}

const files = ['src', 'test'].flatMap((top) =>
  readdirSync(top, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith(ending))
    .map((file) => `${top}/${file.replaceAll('\\', '/')}`),
);

/** Returns the browser tests that share a page. No page may have the code of two bindings. */
export const testsOn = (page: string): string[] => files.filter((file) => pageOf(file) === page);
