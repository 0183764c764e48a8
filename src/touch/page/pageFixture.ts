import { vi } from 'vitest';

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
