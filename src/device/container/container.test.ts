import { afterEach, expect, test, vi } from 'vitest';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.resetModules();
});

test("the phone's own container is used where there is one, else the browser version", async () => {
  const { browserContainer } = await import('./browser/browserContainer');
  expect((await import('./container')).container).toBe(browserContainer);
  vi.resetModules();
  const phone = { on() {}, pageRoot: 'https://localhost/' };
  vi.stubGlobal('vqContainer', phone);
  expect((await import('./container')).container).toBe(phone);
});
