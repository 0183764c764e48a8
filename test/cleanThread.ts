/*
 * Restores real timers, mocks and the framework after the tests, without touching a page.
 */
import { beforeAll, vi } from 'vitest';
import { keepFramework } from './keptFramework';

const noteModules = keepFramework();

beforeAll(() => {
  const framework = noteModules();
  return () => {
    vi.useRealTimers();
    framework.endMocks();
    framework.restore();
  };
});
