import { afterEach, expect, it, vi } from 'vitest';

afterEach(() => vi.useRealTimers());

it.each<[string, (endRequest: () => void) => void]>([
  ['the details are in', (endRequest) => endRequest()],
  ['five seconds have passed', () => vi.advanceTimersByTime(1)],
])('holds the module back until %s', async (_, goOn) => {
  vi.resetModules();
  const endRequest = (await import('#device/startUp/detailsRequest')).markAppDetailsRequested();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const hasRun = vi.fn();
  const loading = import('./waitForDetails').then(hasRun);
  while (vi.getTimerCount() === 0) await vi.advanceTimersByTimeAsync(0);
  await vi.advanceTimersByTimeAsync(4999);
  expect(hasRun).not.toHaveBeenCalled();
  goOn(endRequest);
  await loading;
});
