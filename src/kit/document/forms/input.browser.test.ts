/*
 * Checks in a browser how click series, numeric fields and the Backspace key behave, each test
 * driving its own markup in the body with events.
 */
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { holdTimers } from '#test/waiting';
import '../gestures/clickSeries';
import '../menus/contextMenu';
import { $ } from '../jquery';
import '../controls/numericKeys';
import '../gestures/webViewGuards';

it('tells one click from more, and keeps them from others', () => {
  holdTimers();
  document.body.innerHTML = '<ul><li><a>Order 7</a></li></ul>';
  const [single, double, other] = [vi.fn(), vi.fn(), vi.fn()];
  const hide = vi.spyOn(vq.util, 'hideContextMenu');
  $('ul').singleDoubleClick('a', single, double, 100);
  $('body').on('click', other);
  const link = page.getByText('Order 7').element() as HTMLElement;
  // Clicks in one burst, then moves the held clock past the 100 ms window. The counts are running
  // totals, as no spy is reset between bursts.
  const click = (times: number) => {
    for (let time = 0; time < times; time += 1) link.click();
    vi.advanceTimersByTime(100);
    return [single.mock.calls.length, double.mock.calls.length, hide.mock.calls.length];
  };
  expect(click(1)).toEqual([1, 0, 1]);
  expect(click(2)).toEqual([1, 1, 2]);
  // Three clicks add one double call and no single one, so the totals go from [1, 1, 2] to [1, 2,
  // 3].
  expect(click(3)).toEqual([1, 2, 3]);
  expect(single.mock.contexts[0]).toBe(document.querySelector('ul'));
  expect(single.mock.calls[0]?.[0].target).toBe(link);
  expect(other).not.toHaveBeenCalled();
});

it('a numeric field takes digits only', async () => {
  document.body.innerHTML = '<input aria-label="Amount">';
  $('input').ForceNumericOnly();
  // The digits leave 123, Backspace makes that 12, and the 4 gives 124, so editing keys must still
  // work.
  await userEvent.type(page.getByLabelText('Amount'), 'a-12.b3{Backspace}4');
  expect($('input').val()).toBe('124');
});

it.each([
  ['<input value="ab">', false],
  ['<textarea></textarea>', false],
  ['<input type="checkbox">', true],
  ['<div tabindex="0" class="note-editable"></div>', false],
  ['<div tabindex="0" class="note-editable old"></div>', true],
  ['<div contenteditable="true"></div>', false],
])('backspace on %s', (markup, isRefused) => {
  document.body.innerHTML = markup;
  // Without cancelable, dispatchEvent would return true even for a refused key.
  const options = { key: 'Backspace', bubbles: true, cancelable: true };
  const passes = document.body.firstElementChild?.dispatchEvent(
    new KeyboardEvent('keydown', options),
  );
  expect(passes).toBe(!isRefused);
});
