import { addToPage, isOfThisOrigin } from './pageFiles';

/** In the build's output, static imports have this form. Dynamic imports do not match. */
const staticImport = /\b(?:from|import)"(\.[^"]+\.js)"/g;

const prefetched = new Set<string>();

const isAskedFor = (address: string) =>
  prefetched.has(address) || performance.getEntriesByName(address).length > 0;

/** Web views do not preload the imports of a module, although these contain most of its code. */
async function prefetchImports(address: string): Promise<void> {
  const response = await fetch(address, { cache: 'force-cache' });
  for (const [, imported = ''] of (await response.text()).matchAll(staticImport)) {
    prefetchScript(new URL(imported, address).href);
  }
}

/**
 * Loads a script without running it, so that it is there when it is needed, and the imports of a
 * module with it. A failure is ignored, because the later load will report it.
 */
export function prefetchScript(address: string, isModule = true): void {
  const link = document.createElement('link');
  link.rel = isModule ? 'modulepreload' : 'preload';
  link.as = 'script';
  link.href = address;
  const { href } = link;
  if (!isOfThisOrigin(href) || isAskedFor(href)) return;
  prefetched.add(href);
  addToPage(link, (isLoaded) => {
    link.remove();
    if (isLoaded && isModule) prefetchImports(href).catch(() => {});
  });
}
