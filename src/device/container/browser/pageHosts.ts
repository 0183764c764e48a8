import { openWindow } from './windowOpening';

/** The window or frame that shows a page of the in-app browser. */
interface PageHost {
  /** Null until there is one. */
  readonly page: Window | null;
  show(): void;
  close(): void;
}

/**
 * A window has its own session storage. In a frame, a second sign-on would find the code of the
 * first one there. The window opens with its address, since Safari takes one that opens empty from the
 * app as soon as it goes to a page with another opener policy.
 */
export function newWindow(address: string, opened: (page: Window | null) => void): PageHost {
  const host = {
    page: null as Window | null,
    show: () => host.page?.focus(),
    close: () => host.page?.close(),
  };
  openWindow(address, `popup,width=${innerWidth},height=${innerHeight}`, (page) => {
    host.page = page;
    opened(page);
  });
  return host;
}

/** The frame keeps its size while it is hidden, so that its page can be laid out. */
export function hiddenFrame(address: string, opened: (page: Window | null) => void): PageHost {
  const layer = document.createElement('div');
  layer.style.cssText =
    'position: fixed; inset: 0; z-index: 2147483647; display: flex; flex-direction: column; background: white; visibility: hidden';
  const frame = document.createElement('iframe');
  frame.src = address;
  frame.style.cssText = 'flex: 1; border: 0';
  const button = document.createElement('button');
  button.textContent = 'Close';
  button.style.minHeight = '44px';
  button.addEventListener('click', () => layer.remove());
  layer.append(button, frame);
  document.body.append(layer);
  opened(frame.contentWindow);
  return {
    page: frame.contentWindow,
    show() {
      layer.style.visibility = 'visible';
    },
    close: () => layer.remove(),
  };
}
