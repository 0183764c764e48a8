/*
 * Checks in a real browser how entries move between the two lists of the selector: by mouse,
 * keyboard, icons and code. Each test draws a selector with four cities and compares both lists as
 * strings of keys, so "CD" and "BA" show content and order at once. `draw` also returns the values
 * told by later change events, and the selector is destroyed after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { MultiSelect } from '../multiSelect/multiSelect';
import { ItemSelector, type ItemSelectorSettings } from './itemSelector';

let selector: ItemSelector;

beforeEach(() => page.viewport(1200, 800));
afterEach(() => selector.destroy());

const cities = [
  ['A', 'Agra'],
  ['B', 'Bhopal'],
  ['C', 'Chennai'],
  ['D', 'Delhi'],
];

function draw(settings: Partial<ItemSelectorSettings> = {}) {
  selector = new ItemSelector({
    name: 'CITIES',
    multiselects: [{ store: cities }, { store: [] }],
    renderTo: document.body,
    ...settings,
  });
  const changes: unknown[] = [];
  // Listening starts after the drawing, so the change told at that point isn't recorded.
  selector.on('change', (_selector, value) => changes.push(value));
  return changes;
}

const keysIn = ({ store }: MultiSelect) => store.rows.map((row) => row.get('key')).join('');
const lists = () => [keysIn(selector.fromMultiselect), keysIn(selector.toMultiselect)];
const chosen = () => selector.toMultiselect.getValue();
const hidden = () => selector.element.querySelector('[name="CITIES"]');
const entry = (name: string) => page.getByRole('option', { name });
const button = (name: string) => page.getByRole('button', { name, exact: true });

test('a double click moves an entry to the other list, and Enter does the same', async () => {
  const changes = draw();
  const told = vi.fn();
  selector.on('rowdblclick', told);
  await entry('Bhopal').dblClick();
  await entry('Agra').dblClick();
  expect([lists(), selector.getValue()]).toEqual([['CD', 'BA'], 'B,A']);
  expect(hidden()).toHaveValue('B,A');
  expect([changes, told.mock.calls.length]).toEqual([['B', 'B,A'], 2]);
  // Position 1 is where Bhopal stood before the move, although the event is raised after it.
  expect(told.mock.calls[0]?.slice(0, 2)).toEqual([selector.fromMultiselect.view, 1]);

  selector.toMultiselect.focus();
  // Home goes to B, the first of "BA", and Enter sends it back to the end of the other list, where
  // it is selected.
  await userEvent.keyboard('{Home}{Enter}');
  expect([lists(), selector.fromMultiselect.getValue()]).toEqual([['CDB', 'A'], 'B']);
});

test('the icons move what is selected, and it stays selected', async () => {
  draw({ value: 'D,C,A' });
  expect(lists()).toEqual(['B', 'DCA']);
  await entry('Agra').click();
  // From DCA, one step up gives DAC, the top gives ADC, and one step down gives DAC again.
  await button('Move up').click();
  expect([lists()[1], chosen()]).toEqual(['DAC', 'A']);
  await button('Move to the top').click();
  await button('Move down').click();
  expect(lists()[1]).toBe('DAC');
  await button('Move to the bottom').click();
  expect([lists()[1], chosen()]).toEqual(['DCA', 'A']);
  await button('Remove').click();
  expect([lists(), selector.fromMultiselect.getValue()]).toEqual([['BA', 'DC'], 'A']);
  // A is still selected after its removal, so Add takes it back without another click.
  await button('Add').click();
  expect([lists(), chosen()]).toEqual([['B', 'DCA'], 'A']);
});

test('a hook refuses what the user asks for, but not what code does', async () => {
  const beforefromTo = vi.fn(() => false);
  draw({ beforefromTo });
  await entry('Chennai').click();
  await button('Add').click();
  await entry('Chennai').dblClick();
  expect([lists(), beforefromTo.mock.calls.length]).toEqual([['ABCD', ''], 2]);
  // The call moves Chennai, which is still selected, and leaves the hook's count at 2.
  selector.fromTo();
  expect([lists(), beforefromTo.mock.calls.length]).toEqual([['ABD', 'C'], 2]);
});

test('the mark of an empty choice goes with the first entry', async () => {
  draw({ allowBlank: false, blankText: 'Choose a city' });
  expect([selector.validate(), selector.getMessage()]).toEqual([false, 'Choose a city']);
  await entry('Delhi').dblClick();
  expect(selector.getMessage()).toBe('');
});

test('with duplicates, the list on offer keeps its entries', () => {
  draw({ allowDup: true });
  const { fromMultiselect: from, toMultiselect: to } = selector;
  from.setValue('B');
  // The selection stays on B in the first list, so a second call adds another copy. Four offered
  // rows and two copies make six IDs.
  selector.fromTo();
  selector.fromTo();
  expect(lists()).toEqual(['ABCD', 'BB']);
  const ids = [...from.store.rows, ...to.store.rows].map((row) => row.id);
  expect(new Set(ids).size).toBe(6);
  // Only the newest copy is selected, so one B goes and nothing is added to the offered list.
  selector.toFrom();
  expect(lists()).toEqual(['ABCD', 'B']);
});

test('a list with an order keeps it, and a reset puts everything back in one step', () => {
  const changes = draw();
  selector.fromMultiselect.store.sort('value');
  // The unknown key "?" is passed over, and setValue tells no change.
  selector.setValue(['C', 'A', '?']);
  expect([lists(), changes]).toEqual([['BD', 'CA'], []]);
  selector.toMultiselect.setValue('A');
  // A lands before B instead of at the end, as the list sorts again.
  selector.toFrom();
  expect([lists(), selector.fromMultiselect.getValue()]).toEqual([['ABD', 'C'], 'A']);
  selector.reset();
  expect([lists(), changes]).toEqual([
    ['ABCD', ''],
    ['C', ''],
  ]);
  expect(hidden()).toHaveValue('');
});

test('icons can be hidden, and those of a disabled selector move nothing', async () => {
  // drawLeftIcon hides Add, not Remove, so four of the six icons remain.
  draw({ drawLeftIcon: false, drawUpIcon: false });
  const icons = selector.element.querySelectorAll<HTMLElement>('.multiselecticon');
  const shown = [...icons].filter((icon) => icon.checkVisibility());
  expect(shown.map((icon) => icon.ariaLabel)).toEqual([
    'Move to the top',
    'Remove',
    'Move down',
    'Move to the bottom',
  ]);
  selector.disable();
  expect(shown.every((icon) => icon.matches(':disabled'))).toBe(true);
  await entry('Agra').dblClick({ force: true });
  expect([lists(), hidden()?.matches(':disabled')]).toEqual([['ABCD', ''], true]);
});
