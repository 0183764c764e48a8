/*
 * Checks that a tab switches panes within its own section, and that the links of tabs and
 * collapsing boxes don't change the address. The modules are imported for their effects alone,
 * such as the tap handler that tabs registers as it loads, so the tests work through clicks.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../actions/addresses';
import './collapse';
import './tabs';

/**
 * Two calls give a page with duplicate ids. The third tab names a pane that doesn't exist.
 */
const tabs = (name: string) => `<section>
  <ul class="nav-tabs">
    <li class="active"><a role="tab" data-toggle="tab" href="#tab1" aria-selected="true">${name} 1</a></li>
    <li><a role="tab" data-toggle="tab" href="#tab2">${name} 2</a></li>
    <li><a role="tab" data-toggle="tab" href="#none">${name} 3</a></li>
  </ul>
  <div class="tab-content">
    <p id="tab1" class="tab-pane active">${name} first</p>
    <p id="tab2" class="tab-pane">${name} second</p>
  </div></section>`;

const shown = (selector: string) =>
  [...document.querySelectorAll(selector)]
    .filter((element) => element.checkVisibility())
    .map(({ textContent }) => textContent);

it('a tab shows its own pane, even where other tabs use the same ids', async () => {
  document.body.innerHTML = tabs('A') + tabs('B');
  await userEvent.click(page.getByText('B 2'));
  // No pane is found for "#none", so showTab returns before it changes anything, and B 2 stays
  // active.
  await userEvent.click(page.getByText('B 3'));
  expect(shown('p')).toEqual(['A first', 'B second']);
  expect(shown('li.active')).toEqual(['A 1', 'B 2']);
  expect(shown('[aria-selected="true"]')).toEqual(['A 1', 'B 2']);
});

it('the link of a tab or of a collapsing box leaves the hash alone', async () => {
  document.body.innerHTML = `${tabs('A')}
    <a data-toggle="collapse" href="#box">More</a><div id="box" class="collapse">Box</div>`;
  // The links lead to "#tab2" and "#box", which would become the hash if the browser followed
  // them.
  const { hash } = location;
  await userEvent.click(page.getByText('A 2'));
  await userEvent.click(page.getByText('More'));
  expect(shown('p, #box')).toEqual(['A second', 'Box']);
  expect(location.hash).toBe(hash);
});
