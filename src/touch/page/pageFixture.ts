import { vi } from 'vitest';

const { addEventListener } = document;

// In the app a page starts once. Here each test file starts one, but the modules only load for the first.
document.addEventListener = (
  type: string,
  listener: EventListenerOrEventListenerObject,
  options?: AddEventListenerOptions | boolean,
) => {
  const isBeginning = type === 'pageinit';
  addEventListener.call(document, type, listener, isBeginning ? { once: false } : options);
};

/** Announces that the page has started. The returned function ends all listeners added from then on. */
export function beginPage(): () => void {
  const listen = vi.spyOn(document, 'addEventListener');
  document.dispatchEvent(new Event('pageinit'));
  const listeners = [...listen.mock.calls];
  listen.mockRestore();
  return () => {
    for (const listener of listeners) document.removeEventListener(...listener);
  };
}
