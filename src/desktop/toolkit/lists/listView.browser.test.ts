/*
 * Draws a list of four cities in a browser and works on it through the store, the mouse and the
 * keys. Their initials stand for the rows, so "DA" means that Delhi was selected before Agra. Each
 * test draws one list into a shared variable, which is destroyed afterwards.
 */
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { Row } from '../data/row';
import { Store } from '../data/store';
import type { SelectionMode } from './listSelection';
import { ListView, type ListViewSettings } from './listView';

let list: ListView;

afterEach(() => list.destroy());

/**
 * Returns the store, since the tests change the rows there and not in the list.
 */
function drawList(settings: Partial<ListViewSettings> = {}) {
  const data = ['Agra', 'Bhopal', 'Chennai', 'Delhi'].map((value) => ({ value }));
  const store = new Store({ data });
  list = new ListView({ store, renderTo: document.body, ...settings });
  return store;
}

const shown = () => [...list.element.children].map((entry) => entry.textContent).join(' ');
/**
 * Reads the selection in the order in which it was made.
 */
const selected = () =>
  list
    .getSelectedRecords()
    .map((row) => String(row.get('value'))[0])
    .join('');
/**
 * Reads the marks in the order of display, so it can differ from `selected` for the same rows.
 */
const marked = () =>
  [...list.element.querySelectorAll('[aria-selected="true"]')]
    .map((entry) => entry.textContent?.[0])
    .join('');

test('a list follows its store, and what is selected stays so wherever it goes', () => {
  const store = drawList({ emptyText: 'No cities', selectedClass: 'chosen' });
  const [agra, bhopal, chennai] = store.rows as [Row, Row, Row];
  list.select([chennai, agra]);
  expect([list.getSelectedIndexes(), marked()]).toEqual([[2, 0], 'AC']);
  // The selected rows stay the same and only their indexes change, from 2 and 0 to 1 and 3.
  store.sort('value', 'DESC');
  expect([shown(), list.getSelectedIndexes()]).toEqual(['Delhi Chennai Bhopal Agra', [1, 3]]);
  // Markup in a value has to appear as text.
  bhopal.set('value', '<img src=x onerror=alert(1)>');
  expect(list.getNode(2)?.textContent).toBe('<img src=x onerror=alert(1)>');
  store.remove(chennai);
  // A removed row leaves the selection, and doesn't return to it when it is inserted again.
  store.insert(0, chennai);
  expect([list.indexOf(list.getNode(0) as Element), selected(), marked()]).toEqual([0, 'A', 'A']);
  expect(list.element.querySelectorAll('.chosen')).toHaveLength(1);
  store.removeAll();
  expect([shown(), selected()]).toEqual(['', '']);
  expect(getComputedStyle(list.element, '::before').content).toBe('"No cities"');
});

// Delhi is where the range of "multi" begins, so Shift on Bhopal selects B to D in store order.
// "toggle" ignores Shift: Agra goes on and off again, which leaves Delhi and then Bhopal.
test.each<[SelectionMode, string]>([
  ['none', ''],
  ['single', 'B'],
  ['multi', 'BCD'],
  ['toggle', 'DB'],
])('clicks select with "%s"', async (selection, expected) => {
  drawList({ selection });
  const entry = (name: string) => page.getByRole('option', { name });
  await entry('Agra').click();
  await entry('Delhi').click();
  if (selection === 'toggle') await entry('Agra').click();
  await entry('Bhopal').click({ modifiers: ['Shift'] });
  expect(selected()).toBe(expected);
});

test('Ctrl adds to a selection, takes away from it, and keeps it beside a range', async () => {
  drawList({ selection: 'multi' });
  const click = async (name: string, ...modifiers: ('Control' | 'Shift')[]) => {
    await page.getByRole('option', { name }).click({ modifiers });
    return selected();
  };
  expect(await click('Delhi')).toBe('D');
  expect(await click('Agra', 'Control')).toBe('DA');
  expect(await click('Delhi', 'Control')).toBe('A');
  // The range begins at Delhi, although the click before took it out of the selection. Ctrl keeps
  // Agra in front of it.
  expect(await click('Chennai', 'Control', 'Shift')).toBe('ACD');
});

test('the keys do all that clicks do', async () => {
  const store = drawList({ selection: 'multi' });
  const heard: unknown[] = [];
  for (const event of ['click', 'dblclick']) {
    list.on(event, (_view, position, node) => heard.push([event, position, node.textContent]));
  }
  list.focus();
  // The focus marks Agra, the arrow moves to Bhopal, Space selects it, and Shift with the arrow
  // extends the range to Chennai.
  await userEvent.keyboard('{ArrowDown} {Shift>}{ArrowDown}{/Shift}');
  expect([selected(), marked()]).toEqual(['BC', 'BC']);
  heard.length = 0;
  // End only moves the mark. Enter then selects Delhi, which counts as a click, and reports the
  // double click.
  await userEvent.keyboard('{End}{Enter}');
  expect([selected(), heard]).toEqual([
    'D',
    [
      ['click', 3, 'Delhi'],
      ['dblclick', 3, 'Delhi'],
    ],
  ]);
  // When an entry has been removed, the keys go on from its neighbour.
  store.remove(store.getAt(3) as Row);
  await userEvent.keyboard(' ');
  expect([selected(), list.element.getAttribute('aria-activedescendant')]).toEqual([
    'C',
    list.getNode(2)?.id,
  ]);
});

test('a refused click and a disabled list select nothing', async () => {
  drawList();
  // A listener that returns false refuses the click.
  list.on('beforeclick', (_view, position) => position !== 0);
  await page.getByRole('option', { name: 'Agra' }).click();
  expect(selected()).toBe('');
  list.disable();
  // Without `force`, the click would wait for the entry to become enabled.
  await page.getByRole('option', { name: 'Delhi' }).click({ force: true });
  expect(selected()).toBe('');
});
