import { runSafely } from '#core/log/runSafely';

/** Returns the document that a window shows. That of a foreign page can't be read. */
export function documentIn(page: Window): Document | undefined {
  try {
    return page.document;
  } catch {
    return undefined;
  }
}

/** Says whether the page or file that a window is to load hasn't come yet. `earlier` is what it showed before. */
export function isOnItsWay(page: Window, earlier?: Document): boolean {
  const shown = documentIn(page);
  return shown !== undefined && (shown === earlier || shown.readyState !== 'complete');
}

/**
 * Prints the page that a browser window is about to load. The page is checked again and again, since it has no events
 * before it is there.
 */
export function printWhenLoaded(page: Window): void {
  const earlier = documentIn(page);
  const timer = setInterval(() => {
    if (!page.closed && isOnItsWay(page, earlier)) return;
    clearInterval(timer);
    runSafely(() => page.print());
  }, 100);
}
