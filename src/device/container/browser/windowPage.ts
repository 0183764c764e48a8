type PageEvent = 'loadstart' | 'loadstop' | 'loaderror' | 'exit';

const watchInterval = 50;

/**
 * Returns undefined for a closed page and for one of another origin, which a browser does not let
 * us read.
 */
export function readableDocument(page: Window | null): Document | undefined {
  try {
    return page?.closed ? undefined : page?.document;
  } catch {
    return undefined;
  }
}

/**
 * Reports when a page loads and when it closes. A browser raises no events for that, so the page is
 * polled. A change from one foreign page to another is not noticed.
 */
export function watchPage(
  page: Window | null,
  address: string,
  tell: (event: PageEvent, url: string) => void,
): void {
  let shown: Document | undefined | null = null;
  let isLoading = false;
  let url = address;

  const timer = setInterval(() => {
    if (!page || page.closed) {
      clearInterval(timer);
      tell('exit', url);
      return;
    }
    const document = readableDocument(page);
    if (document?.URL === 'about:blank') return;
    const isFirst = shown === null;
    if (document !== shown) {
      shown = document;
      isLoading = true;
      url = document?.URL ?? (isFirst ? address : '');
      tell('loadstart', url);
    }
    if (isLoading && (!document || document.readyState === 'complete')) {
      isLoading = false;
      tell(!document && isFirst && isOwn(address) ? 'loaderror' : 'loadstop', url);
    }
  }, watchInterval);
}

/** If a page of this origin cannot be read, it is the browser's own page about a failed load. */
const isOwn = (address: string) => new URL(address, location.href).origin === location.origin;
