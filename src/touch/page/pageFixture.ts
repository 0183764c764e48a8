import { vi } from 'vitest';

const { addEventListener } = document;

// The app begins a page once, but here each test file begins one, and modules load only for the first.
document.addEventListener = (
  type: string,
  listener: EventListenerOrEventListenerObject,
  options?: AddEventListenerOptions | boolean,
) => {
  const isBeginning = type === 'pageinit';
  addEventListener.call(document, type, listener, isBeginning ? { once: false } : options);
};

/** Tells the page that it has begun. The returned function ends what listens to it from then on. */
export function beginPage(): () => void {
  const listen = vi.spyOn(document, 'addEventListener');
  document.dispatchEvent(new Event('pageinit'));
  const listeners = [...listen.mock.calls];
  listen.mockRestore();
  return () => {
    for (const listener of listeners) document.removeEventListener(...listener);
  };
}
