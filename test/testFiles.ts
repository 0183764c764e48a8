import { readdirSync, readFileSync } from 'node:fs';

/** The paths of all test files, from the project's folder. */
export const testFiles = ['server', 'src', 'test'].flatMap((top) =>
  readdirSync(top, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.test.ts'))
    .map((file) => `${top}/${file.replaceAll('\\', '/')}`),
);

export const isBrowserTest = (file: string): boolean => file.endsWith('.browser.test.ts');

/**
 * Most test files share a page or a thread, and the modules that have loaded there. A mock would replace a module for
 * all of them, and a cold test needs to start before any module has loaded. A thread can't change the time zone.
 */
export const runsAlone = (file: string): boolean =>
  /\.cold\.(browser\.)?test\.ts$/.test(file) ||
  /\bvi\.(mock|resetModules|stubEnv)\(/.test(readFileSync(file, 'utf8'));
