/*
 * Plays mouse events on a paragraph in an open modal dialog and compares which drag callbacks ran
 * and how many clicks got through. The mocks are shared by the tests, so they are cleared before
 * each one, and the handle and its listeners are made anew.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { followPointer } from './followPointer';

const drag = { start: vi.fn(), move: vi.fn(), end: vi.fn(), cancel: vi.fn() };
const onClick = vi.fn();
let handle: HTMLElement;
let stop: () => void;

beforeEach(() => {
  vi.clearAllMocks();
  document.body.innerHTML = '<dialog><p>Orders</p></dialog>';
  document.querySelector('dialog')?.showModal();
  handle = document.querySelector('p') as HTMLElement;
  handle.addEventListener('click', onClick);
  stop = followPointer(handle, null, drag, { threshold: 3 });
});

const send = (type: string, clientX: number, button = 0) =>
  handle.dispatchEvent(new MouseEvent(type, { clientX, button, bubbles: true, cancelable: true }));

/**
 * The names come in the order of the keys of drag, not in that of the calls, so this shows which
 * callbacks ran and how often, but not when.
 */
const steps = () => Object.entries(drag).flatMap(([name, { mock }]) => mock.calls.map(() => name));

test('a press that hardly moves stays a click, and the end of a drag is none', () => {
  // The way is 2 pixels, below the threshold of 3, so no drag starts. The 10 pixels of the second
  // press start one.
  send('mousedown', 50);
  send('mousemove', 52);
  send('mouseup', 52);
  send('click', 52);
  expect([steps(), onClick.mock.calls.length]).toEqual([[], 1]);

  send('mousedown', 50);
  send('mousemove', 60);
  send('mouseup', 60);
  send('click', 60);
  // The count is still 1 from the first press, since the click after the drag was dropped.
  expect([steps(), onClick.mock.calls.length]).toEqual([['start', 'move', 'end'], 1]);
});

test('Escape breaks a drag off, and the window around it stays open', async () => {
  send('mousedown', 50);
  send('mousemove', 60);
  await userEvent.keyboard('{Escape}');
  send('mousemove', 70);
  send('mouseup', 70);
  // The release after Escape arms the drop once more, so this click is lost too.
  send('click', 70);
  expect([steps(), onClick.mock.calls.length]).toEqual([['start', 'move', 'cancel'], 0]);
  expect(document.querySelector('dialog')?.open).toBe(true);
  // The key listener ended with the drag, so this Escape reaches the dialog.
  await userEvent.keyboard('{Escape}');
  expect(document.querySelector('dialog')?.open).toBe(false);
});

test('the end of its owner breaks a drag off, and other buttons begin none', () => {
  send('mousedown', 50, 2);
  send('mousemove', 60);
  expect(steps()).toEqual([]);
  send('mousedown', 50);
  send('mousemove', 60);
  stop();
  // The drag has already been cancelled by stop, so the release must not add an end.
  send('mouseup', 60);
  expect(steps()).toEqual(['start', 'move', 'cancel']);
});
