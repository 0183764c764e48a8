/*
 * Checks the order in which `UploadRuns` sends, stops and ends, with plain strings as both files
 * and answers. The helper replaces the two callbacks of the class with recorders, so a test
 * decides when a file is answered and can then read what has been sent, taken and stopped so far.
 */
import { expect, test, vi } from 'vitest';
import { UploadRuns } from './uploadRuns';

function open() {
  const reports = new Map<string, (answer: string) => void>();
  const [sent, taken, stopped]: string[][] = [[], [], []];
  const runs = new UploadRuns<string, string>(
    (item, report) => {
      sent?.push(item);
      // Kept after use, so a test can also answer twice or after a cancellation.
      reports.set(item, report);
      return () => stopped?.push(item);
    },
    (item, answer) => taken?.push(`${item} ${answer}`),
  );
  const answer = (item: string) => reports.get(item)?.('ok');
  return { runs, sent, taken, stopped, answer };
}

test('a run sends one file at a time, and ends once with its last answer', () => {
  const { runs, sent, taken, answer } = open();
  const end = vi.fn();
  runs.start(['a', 'b'], end);
  expect([sent, runs.sent, runs.isRunning]).toEqual([['a'], 'a', true]);
  answer('a');
  // By now `b` is being sent, so this repeated answer no longer belongs to the current sending and
  // is dropped.
  answer('a');
  expect([sent, end.mock.calls]).toEqual([['a', 'b'], []]);
  answer('b');
  expect([taken, end.mock.calls.length, runs.isRunning]).toEqual([['a ok', 'b ok'], 1, false]);
  runs.cancel(['a', 'b']);
  expect(end).toHaveBeenCalledOnce();
});

test('a cancelled file is stopped, its late answer counts for nothing, and the others go on', () => {
  const { runs, sent, taken, stopped, answer } = open();
  const end = vi.fn();
  runs.start(['a', 'b', 'c'], end);
  // `c` is still waiting and just leaves the list, so only `a` has a request to stop.
  runs.cancel(['a', 'c']);
  answer('a');
  expect([sent, stopped, taken, end.mock.calls]).toEqual([['a', 'b'], ['a'], [], []]);
  runs.cancel(['b']);
  expect([stopped, end.mock.calls.length]).toEqual([['a', 'b'], 1]);
});

test('two runs share a file that both want, and each hears of its own end', () => {
  const { runs, sent, answer } = open();
  const ended: string[] = [];
  runs.start(['a'], () => ended.push('first'));
  runs.start(['a', 'b'], () => ended.push('second'));
  answer('a');
  expect([sent, ended]).toEqual([['a', 'b'], ['first']]);
  answer('b');
  // A run without files has nothing open, so it ends inside `start`.
  runs.start([], () => ended.push('empty'));
  expect(ended).toEqual(['first', 'second', 'empty']);
});

test('whoever hears of the end can start the next run, and a fault there holds nobody up', () => {
  const { runs, sent, answer } = open();
  const end = vi.fn();
  runs.start(['a'], () => {
    // The finished run has already left the list, so this nested start cannot end it again.
    runs.start(['b'], end);
    throw new Error('A handler fails.');
  });
  answer('a');
  answer('b');
  expect([sent, end.mock.calls.length]).toEqual([['a', 'b'], 1]);
});
