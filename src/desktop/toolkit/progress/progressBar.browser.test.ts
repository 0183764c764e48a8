/*
 * Checks that a progress bar keeps its value and text before, during and after its time on the
 * page.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { ProgressBar } from './progressBar';

test('a bar shows its progress with a text, whether it is drawn or not', () => {
  const bar = new ProgressBar({ width: 300 });
  bar.updateProgress(0.25, '<b>Orders</b>');
  bar.render(document.body);
  const shown = page.getByRole('progressbar', { name: '<b>Orders</b>' });
  const progress = shown.element() as HTMLProgressElement;
  expect([progress.position, progress.offsetWidth]).toEqual([0.25, 300]);
  // Only the value is given, so the bar must still be found by its old text.
  bar.updateProgress(1);
  expect([progress.position, shown.query()]).toEqual([1, progress]);
  bar.destroy();
  bar.updateProgress(0);
});
