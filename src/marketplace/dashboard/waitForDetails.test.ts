/*
 * Checks that the import of the module waits for the details or for five seconds, whichever comes
 * first, and that late details refresh a tile. The wait runs at import, so each test resets the
 * modules and marks the request as begun before it imports the module.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { standIn } from '#test/standIn';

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
  // The module sets its timer only after its own imports have loaded. Time that passes before that
  // would not count towards the wait.
  while (vi.getTimerCount() === 0) await vi.advanceTimersByTimeAsync(0);
  // One millisecond is left, which the second case adds: 4999 + 1 = 5000.
  await vi.advanceTimersByTimeAsync(4999);
  expect(hasRun).not.toHaveBeenCalled();
  goOn(endRequest);
  await loading;
});

it('tiles that were drawn without the details are drawn again with them', async () => {
  vi.resetModules();
  const endRequest = (await import('#device/startUp/detailsRequest')).markAppDetailsRequested();
  const { widgets } = await import('#workspace/widgets/widgets');
  const refresh = vi.fn();
  vi.spyOn(widgets, 'getWidget').mockImplementation((id) =>
    id === 'SELLER_APP' ? standIn({ refresh }) : undefined,
  );
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const loading = import('./waitForDetails');
  while (vi.getTimerCount() === 0) await vi.advanceTimersByTimeAsync(0);
  await vi.advanceTimersByTimeAsync(5000);
  await loading;
  expect(refresh).not.toHaveBeenCalled();
  endRequest();
  await vi.advanceTimersByTimeAsync(0);
  expect(refresh).toHaveBeenCalledOnce();
});
