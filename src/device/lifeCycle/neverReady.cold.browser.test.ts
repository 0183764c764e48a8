import { expect, test, vi } from 'vitest';
import { container } from '../container/container';
import { registerDeviceEvents } from './lifeCycle';

test('a phone that is never ready lets the user start again', async () => {
  const confirm = vi.fn();
  container.dialogs = { confirm, prompt: vi.fn() };
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(container, 'on').mockReturnValue();
  registerDeviceEvents();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(confirm.mock.lastCall?.[0]).toBe('The app could not start.');
});
