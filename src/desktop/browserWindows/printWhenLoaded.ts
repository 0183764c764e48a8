import { runSafely } from '#core/log/runSafely';

/** Says whether a page is still loading. For a foreign page, which can't be read, that is false. */
function isOnItsWay(page: Window, earlier: Document): boolean {
  try {
    return page.document === earlier || page.document.readyState !== 'complete';
  } catch {
    return false;
  }
}

/**
 * Prints the page that a browser window is about to load. The page is checked again and again, since it has no events
 * before it is there.
 */
export function printWhenLoaded(page: Window): void {
  const earlier = page.document;
  const timer = setInterval(() => {
    if (!page.closed && isOnItsWay(page, earlier)) return;
    clearInterval(timer);
    runSafely(() => page.print());
  }, 100);
}
