import { addToPage, isOfOurs } from './pageFiles';

/** The build writes the imports of a file in this form. Those that are made on demand do not match. */
const staticImport = /\b(?:from|import)"(\.[^"]+\.js)"/g;

const prefetched = new Set<string>();

const isAskedFor = (address: string) =>
  prefetched.has(address) || performance.getEntriesByName(address).length > 0;

/** Web views do not preload what a module imports, and most of a module's code lies there. */
async function prefetchImports(address: string): Promise<void> {
  const response = await fetch(address, { cache: 'force-cache' });
  for (const [, imported = ''] of (await response.text()).matchAll(staticImport)) {
    prefetchScript(new URL(imported, address).href);
  }
}

/**
 * Fetches a module of ours and its imports without running them, so that they are at hand when they are
 * asked for. A failure is left for whoever asks.
 */
export function prefetchScript(address: string): void {
  const link = document.createElement('link');
  link.rel = 'modulepreload';
  link.href = address;
  const { href } = link;
  if (!isOfOurs(href) || isAskedFor(href)) return;
  prefetched.add(href);
  addToPage(link, (isLoaded) => {
    link.remove();
    if (isLoaded) prefetchImports(href).catch(() => {});
  });
}
