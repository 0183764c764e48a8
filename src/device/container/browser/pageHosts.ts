/** The window or frame that shows a page of the in-app browser. */
interface PageHost {
  page: Window | null;
  show(): void;
  close(): void;
}

/**
 * A window has its own session storage. In a frame, a second sign-on would find the code of the
 * first one there.
 */
export function newWindow(): PageHost {
  const page = window.open('', '_blank', `popup,width=${innerWidth},height=${innerHeight}`);
  return { page, show: () => page?.focus(), close: () => page?.close() };
}

/** The frame keeps its size while it is hidden, so that its page can be laid out. */
export function hiddenFrame(): PageHost {
  const layer = document.createElement('div');
  layer.style.cssText =
    'position: fixed; inset: 0; z-index: 2147483647; display: flex; flex-direction: column; background: white; visibility: hidden';
  const frame = document.createElement('iframe');
  frame.style.cssText = 'flex: 1; border: 0';
  const button = document.createElement('button');
  button.textContent = 'Close';
  button.style.minHeight = '44px';
  button.addEventListener('click', () => layer.remove());
  layer.append(button, frame);
  document.body.append(layer);
  return {
    page: frame.contentWindow,
    show() {
      layer.style.visibility = 'visible';
    },
    close: () => layer.remove(),
  };
}
