import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { BrowserWindow } from '../../container/container';
import { pollWindow } from './windowPoll';

type Event = Parameters<BrowserWindow['on']>[0];

const page = 'http://market.test/fulfilment/sdauth?code=1';

let told: Record<string, string | null>;
/** The window's answers that have not arrived yet. */
let answers: (() => void)[];
let handlers: Partial<Record<Event, (event: { url: string }) => void>>;
const handOver = vi.fn();
const givenUp = vi.fn();
const unanswered = vi.fn();
const close = vi.fn();

const raise = (event: Event, url = page) => handlers[event]?.({ url });

function answer() {
  while (answers.length) answers.shift()?.();
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  told = { first: 'H', second: 'C' };
  answers = [];
  handlers = {};
  pollWindow({
    window: {
      on(event, run) {
        handlers[event] = run;
      },
      executeScript({ code }, ok) {
        const value = told[code];
        answers.push(() => ok?.([value]));
      },
      insertCSS() {},
      show() {},
      close,
    },
    folders: ['http://market.test/fulfilment/'],
    expressions: ['first', 'second'],
    handOver,
    givenUp,
    unanswered,
  });
});

afterEach(() => vi.useRealTimers());

it('waits through the pages before the answer, and hands it over once', () => {
  told.first = null;
  for (let load = 0; load < 3; load++) {
    raise('loadstop');
    vi.advanceTimersByTime(1000);
    answer();
  }
  expect(handOver).not.toHaveBeenCalled();
  told.first = 'H';
  // Three requests are sent before the first answer arrives.
  vi.advanceTimersByTime(1500);
  answer();
  raise('loadstop');
  vi.advanceTimersByTime(1500);
  answer();
  expect(handOver.mock.calls).toEqual([['H', 'C']]);
  expect(close).toHaveBeenCalledOnce();
  raise('exit');
  expect(givenUp).not.toHaveBeenCalled();
});

it.each([
  'http://market.test/fulfilmentX/',
  'http://market.test/fulfilment/../other/',
  'http://market.test@evil.test/fulfilment/',
  'http://market.test:81/fulfilment/',
  'https://market.test/fulfilment/',
  '',
])('asks no page elsewhere: %s', (url) => {
  raise('loadstop', url);
  vi.advanceTimersByTime(1000);
  expect(answers).toEqual([]);
});

it.each<Event>(['loadstart', 'exit'])('drops a late answer after %s', (event) => {
  raise('loadstop');
  vi.advanceTimersByTime(500);
  raise(event);
  answer();
  vi.advanceTimersByTime(1000);
  expect(answers).toEqual([]);
  expect(handOver).not.toHaveBeenCalled();
  expect(givenUp).toHaveBeenCalledTimes(event === 'exit' ? 1 : 0);
});

it('closes the window although the hand-over fails', () => {
  handOver.mockImplementationOnce(() => {
    throw new Error('failed');
  });
  raise('loadstop');
  vi.advanceTimersByTime(500);
  answer();
  expect(close).toHaveBeenCalledOnce();
});

it.each([
  ['runs no script', () => {}, 1],
  ['has been slow', answer, 0],
  ['shows another page by now', () => raise('loadstart'), 0],
])('a phone that %s', async (_, act, times) => {
  raise('loadstop');
  await vi.advanceTimersByTimeAsync(4000);
  act();
  await vi.advanceTimersByTimeAsync(4000);
  expect(unanswered).toHaveBeenCalledTimes(times);
});
