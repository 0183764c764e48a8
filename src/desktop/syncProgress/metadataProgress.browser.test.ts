/*
 * Checks with held timers that the waiting bar starts over when it is full, and that hiding it
 * removes the dialog and leaves no timer behind.
 */
import { expect, test, vi } from 'vitest';
import { holdTimers } from '#test/waiting';
import { MetadataProgress } from './metadataProgress';

test('the bar fills again and again, until the definitions are there', () => {
  holdTimers();
  const progress = new MetadataProgress();
  progress.showProgressBar();
  const bar = document.querySelector('progress') as HTMLProgressElement;
  expect(document.querySelector('dialog:modal')?.textContent).toBe(
    'Updating App Definitions... Please Wait..',
  );
  const after = (time: number) => {
    vi.advanceTimersByTime(time);
    return Math.round(bar.value * 13);
  };
  // The clock reads 200, 2600, 2800 and 3000 ms: one thirteenth, full, still full, then one
  // thirteenth again.
  expect([after(200), after(2400), after(200), after(200)]).toEqual([1, 13, 13, 1]);
  progress.hideProgressBar();
  expect(document.querySelector('dialog')).toBeNull();
  expect(vi.getTimerCount()).toBe(0);
});
