import { beforeEach, type TestContext } from 'vitest';
import type { FormDriver } from './driver';

/** Skips the cases that wait for a later part of the binding, and shows the reason. */
export function skipWaiting({ waiting = {} }: FormDriver): void {
  beforeEach(({ task, skip }: TestContext) => {
    const reason = waiting[task.name] ?? waiting[task.suite?.name ?? ''];
    if (reason) skip(reason);
  });
}
