/*
 * Runs the rotation of ads on fake timers, with a frame that records each address it is given and
 * a real `Lifetime` whose end must stop the rotation.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Lifetime } from '#core/components/lifetime';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { loadDefaultAds } from './ads';

afterEach(() => {
  vi.useRealTimers();
});

function frameOf(shown: string[]) {
  return Object.assign(new Lifetime(), { setSrc: (address: string) => void shown.push(address) });
}

test('several ads follow one another until the frame is gone, and a single one stays', () => {
  vi.useFakeTimers();
  workspaceMetadata.setContextRoot('/market/');
  const shown: string[] = [];
  const frame = frameOf(shown);
  loadDefaultAds([['a.png', '1'], ['b&c,d.png', '1'], 'e.png'], 0, frame);
  expect(shown).toHaveLength(1);
  // Three intervals of 5000 ms add three ads to the one shown at once, so the fourth address is
  // the first ad again.
  vi.advanceTimersByTime(15_000);
  const address = (image: string) => `/market/WuxAdsSrc.jsp?ADS_IMAGE=${image}`;
  const first = address('a.png,1');
  expect(shown).toEqual([first, address('b%26c%2Cd.png,1'), address('e.png'), first]);
  frame.end();
  expect(vi.getTimerCount()).toBe(0);

  // A single ad is shown once and starts no timer, so the count stays at 0.
  loadDefaultAds([['a.png', '1']], 0, frameOf(shown));
  expect([shown.at(-1), vi.getTimerCount()]).toEqual([first, 0]);
});
