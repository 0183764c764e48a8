/*
 * Checks how long `noteFields` counts an entry as there when business code changes the field
 * afterwards.
 */
import { expect, onTestFinished, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import { type Entry, noteFields } from './entries';

test('a choice that business code takes back is no entry any more, and a text in another form still is', async () => {
  const area = document.body.appendChild(document.createElement('div'));
  area.innerHTML = '<select><option>Goods</option><option>Services</option></select><input>';
  const owner = new Lifetime();
  onTestFinished(() => owner.end());
  const entries: Entry[] = [];
  noteFields(owner, { area, fields: 'select, input', buttons: 'button' }, (entry) =>
    entries.push(entry),
  );
  const [list, price] = area.children as unknown as [HTMLSelectElement, HTMLInputElement];
  await userEvent.selectOptions(list, 'Services');
  await userEvent.type(price, '3000');
  // A text field raises its change event only when it loses the focus.
  price.blur();
  const remain = () => entries.map((isThere) => isThere());
  expect(remain()).toEqual([true, true]);
  list.value = 'Goods';
  // The list was noted with "Services", so "Goods" ends its entry. The text field only has to be
  // on the page, so "3,000.00" instead of "3000" changes nothing.
  price.value = '3,000.00';
  expect(remain()).toEqual([false, true]);
});
