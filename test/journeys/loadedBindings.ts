/*
 * Notes each script request together with the page that made it, then traces the built files back
 * to their sources to tell which bindings a page has loaded. The watch must begin before the page
 * opens, since earlier requests are not seen.
 */
import type { BrowserContext } from 'playwright-core';
import { expect } from 'vitest';
import { appFolders } from '../../vite.config';
import { builtFiles } from './builtFiles';

const { sourcesOf } = builtFiles(appFolders);

/** Records the code that each page loads, and returns a function that names the bindings of a page. */
export function watchBindings(context: BrowserContext): (home: string) => string[] {
  const scripts: { home: string; file: string }[] = [];
  context.on('request', (request) => {
    const { pathname } = new URL(request.url());
    if (!pathname.endsWith('.js')) return;
    scripts.push({ home: new URL(request.frame().url()).pathname, file: pathname.slice(1) });
  });
  return (home) => {
    const files = scripts.filter((script) => script.home === home).map(({ file }) => file);
    const sources = sourcesOf([...new Set(files)]);
    // An empty record would look like a page without bindings, so this source must be found first.
    expect(sources).toContain('src/device/startUp/homePage.ts');
    return appFolders.bindings.filter((one) => sources.some((file) => file.startsWith(`${one}/`)));
  };
}
