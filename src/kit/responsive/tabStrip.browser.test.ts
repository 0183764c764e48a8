/*
 * Drives a strip of three heads and three slots by taps, keys and setFolded, and checks which
 * slots are visible and which callbacks have run. Each test gets new markup and a new strip, whose
 * listeners belong to a Lifetime that ends after the test. Both callbacks write to one mock, so
 * their order can be compared as well.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import { TabStrip } from './tabStrip';

let lifetime: Lifetime;
let strip: TabStrip;
const events = vi.fn();

beforeEach(() => {
  document.body.innerHTML = `<div id="layout"><div id="holder">
    <div class="respTabListLayer"><ul class="resp-tabs-list"><li>A</li><li>B</li><li>C</li></ul></div>
    <div class="resp-tabs-container"><p>first</p><p>second</p><p>third</p></div></div></div>`;
  events.mockClear();
  lifetime = new Lifetime();
  // The class name is read at the moment of the call, which shows that onToggle runs before the
  // strip changes: the tap that opens B records an empty class, and the one that closes it records
  // "resp-tab-active".
  strip = new TabStrip(lifetime, document.querySelector('#holder') as HTMLElement, {
    onToggle: (head) => events('toggle', head.textContent, head.className),
    onActivate: (_, index) => events('activate', index),
  });
});

afterEach(() => lifetime.end());

const slots = () =>
  [...document.querySelectorAll('p')]
    .filter((slot) => slot.checkVisibility())
    .map(({ textContent }) => textContent);

it('a tap opens a slot and tells of it, and one on the open head folds the slot', async () => {
  expect(slots()).toEqual([]);
  await userEvent.click(page.getByText('B'));
  expect(slots()).toEqual(['second']);
  await userEvent.click(page.getByText('B'));
  expect(slots()).toEqual([]);
  // The strip turns Enter on a head into a click, so the key takes the same path as a tap.
  (page.getByRole('tab', { name: 'C' }).element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  expect(slots()).toEqual(['third']);
  // Closing B calls onToggle alone, because onActivate is for heads that open.
  expect(events.mock.calls).toEqual([
    ['toggle', 'B', ''],
    ['activate', 1],
    ['toggle', 'B', 'resp-tab-active'],
    ['toggle', 'C', ''],
    ['activate', 2],
  ]);
});

it('a double tap on a head leaves its slot open', async () => {
  await page.getByText('B').dblClick();
  expect(slots()).toEqual(['second']);
  // B is open here, so the first tap closes it and the second opens it again. In the double tap
  // before, the first tap opened B and the hasty second one was ignored.
  await page.getByText('B').dblClick();
  expect(slots()).toEqual(['second']);
});

it('the collapse tool folds the slot and opens the same again', async () => {
  await userEvent.click(page.getByText('B'));
  // Drops the calls of the tap, so that one made by setFolded would show.
  events.mockClear();
  strip.setFolded(true);
  expect(slots()).toEqual([]);
  // Folding leaves the last index at 1, so the slot of B returns.
  strip.setFolded(false);
  expect(slots()).toEqual(['second']);
  expect(events).not.toHaveBeenCalled();
});

it('in an accordion the slot stands below its own head', async () => {
  // Heads have even order numbers and slots odd ones: B has 2, its slot 3 and C 4. So the slot
  // lands between the two heads, though the markup keeps it in another container.
  document.querySelector('#layout')?.classList.add('onlyAccordion');
  await userEvent.click(page.getByText('B'));
  const tops = ['A', 'B', 'second', 'C'].map(
    (text) => page.getByText(text, { exact: true }).element().getBoundingClientRect().top,
  );
  expect(tops).toEqual([...tops].sort((one, other) => one - other));
  // Sorting alone would let elements side by side pass, as their tops are equal.
  expect(new Set(tops).size).toBe(4);
});
