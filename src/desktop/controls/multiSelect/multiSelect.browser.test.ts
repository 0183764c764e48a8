/*
 * Draws real lists in the browser and drives them with calls, clicks, keys and simulated drags,
 * then compares entries, values, messages and events. Lists are drawn through one helper that
 * records them, so that they can be destroyed after each test. Any left over would add options
 * with the same names to the page, and the lookup by name expects a single match.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { MultiSelect, type MultiSelectSettings } from './multiSelect';

const drawn: MultiSelect[] = [];

beforeEach(() => page.viewport(1200, 800));

afterEach(() => {
  // Taking the fields out of the record keeps them from being destroyed a second time after the
  // next test.
  for (const field of drawn.splice(0)) field.destroy();
});

function draw(settings: MultiSelectSettings): MultiSelect {
  const field = new MultiSelect({ renderTo: document.body, ...settings });
  drawn.push(field);
  return field;
}

const letters = ['A', 'B', 'C', 'D', 'E'];
const shown = ({ view }: MultiSelect) =>
  [...view.element.children].map((e) => e.textContent).join('');
const hidden = ({ element }: MultiSelect) =>
  element.querySelector('input[type="hidden"]') as HTMLInputElement;
const entry = (name: string) => page.getByRole('option', { name, exact: true });

/** Drags an entry to the lower half of another, or to any other element. */
async function drag(name: string, target: Element, finish: () => void | Promise<void>) {
  // The share is a part of the element's height, so 0.9 lies in the lower half and counts as
  // below.
  const send = (receiver: EventTarget, type: string, element: Element, share: number) => {
    const { left, top, height } = element.getBoundingClientRect();
    const point = { clientX: left + 5, clientY: top + height * share, bubbles: true };
    receiver.dispatchEvent(new MouseEvent(type, { ...point, cancelable: true }));
  };
  const source = entry(name).element();
  send(source, 'mousedown', source, 0.5);
  send(document, 'mousemove', target, 0.9);
  // Runs while the entry is still held over the target, so a test can look at the marks or cancel
  // the drag.
  await finish();
  send(document, 'mouseup', target, 0.9);
}

test('values are found as a whole, in any case, and come back in the order of selection', () => {
  const field = draw({
    name: 'CITIES',
    store: [
      ['A', 'Alpha', 1],
      ['B', 'Beta', 2],
      ['a.', 'Dot'],
      ['b', 'Small beta'],
    ],
  });
  expect(field.setValue('B,a').getValue()).toBe('B,A');
  expect([hidden(field).value, hidden(field).disabled]).toEqual(['B,A', false]);
  expect(field.getValue('value')).toBe('Beta,Alpha');
  // An exact match wins, so b finds its own entry although B comes first. A. only matches in
  // another case, and ? matches nothing and is skipped.
  expect(field.setValue(['b', 'A.', '?']).getValue()).toBe('b,a.');
  expect(field.setValue(undefined).getValue()).toBe('');
  expect([hidden(field).value, draw({ store: letters, value: 'c,B' }).getValue()]).toEqual([
    '',
    'C,B',
  ]);
});

test('a click checks the number of entries and tells of the change', async () => {
  const field = draw({
    store: letters,
    allowBlank: false,
    minSelections: 2,
    minSelectionsText: 'At least {0}',
    maxSelections: 3,
    maxSelectionsText: 'At most {0}',
  });
  const heard: unknown[] = [];
  field.on('click', (view, position, node) => heard.push([view, position, node.textContent]));
  field.on('change', (_field, value, old) => heard.push([value, old]));
  await entry('B').click();
  expect(field.getMessage()).toBe('At least 2');
  // The selection is noted before the click is passed on, so the change is heard first.
  expect(heard).toEqual([
    ['B', ''],
    [field.view, 1, 'B'],
  ]);
  expect(hidden(field).disabled).toBe(true);
  await entry('D').click({ modifiers: ['Shift'] });
  // B to D are three entries, which is within both limits. A makes four, one more than allowed.
  expect([field.getMessage(), field.getValue()]).toEqual(['', 'B,C,D']);
  await entry('A').click({ modifiers: ['Control'] });
  expect(field.getMessage()).toBe('At most 3');
  field.reset();
  // The message is read before validate runs: a reset list shows no error, though as a blank it
  // still isn't valid.
  expect([field.getValue(), field.getMessage(), field.validate()]).toEqual(['', '', false]);
});

test('dragged entries go in together at the mark, and Escape leaves them where they are', async () => {
  const field = draw({ store: letters, ddReorder: true });
  // C is selected first, but a drag collects entries in the order of the list, so the copy reads
  // AC and the value becomes A,C.
  field.setValue('C,A');
  await drag('A', entry('B').element(), () => {
    expect(document.querySelector('.multi-proxy')?.textContent).toBe('AC');
    expect(entry('B').element()).toHaveClass('x-view-drag-insert-below');
  });
  expect([shown(field), field.getValue()]).toEqual(['BACDE', 'A,C']);
  expect(document.querySelector('.x-view-drag-insert-below')).toBeNull();

  await drag('B', entry('E').element(), () => userEvent.keyboard('{Escape}'));
  // Pressing B, which wasn't selected, selects it alone. Escape prevents the move but doesn't
  // bring back the earlier selection.
  expect([shown(field), field.getValue()]).toEqual(['BACDE', 'B']);
  // The body isn't an entry, so a drop on it goes to the end of the list.
  await drag('B', field.listPanel.body, () => {});
  expect(shown(field)).toBe('ACDEB');
  await expect.poll(() => document.querySelector('.vq-carried')).toBeNull();
});

test('a click in a long list leaves it where it is, and gives it the focus', async () => {
  const numbers = Array.from({ length: 60 }, (_, index) => `Order ${index + 1}`);
  const field = draw({ store: numbers, ddReorder: true });
  // The list has no label, so the frame's title names it, even when the title is set after
  // drawing.
  field.frame.setTitle('Orders');
  const { body } = field.listPanel;
  body.scrollTop = 700;
  await entry('Order 32').click();
  // Giving an element the focus normally scrolls it into view, which would move a list that is
  // taller than its panel.
  expect([field.getValue(), body.scrollTop]).toEqual(['Order 32', 700]);
  expect(page.getByRole('listbox', { name: 'Orders' }).element()).toHaveFocus();
  await userEvent.keyboard('{End}');
  await expect.poll(() => body.scrollTop).toBeGreaterThan(1200);
  field.setHeight(260);
  // The title and the bar below the list take 60 of the 260 pixels.
  expect(body.offsetHeight).toBe(200);
});

test('lists of one group exchange entries, unless a listener refuses', async () => {
  // The source can only give entries and the target only take them. One group in common is enough.
  const source = draw({ store: letters, dragGroup: 'letters' });
  const target = draw({
    store: [['Z', 'Zeta']],
    dropGroup: ['digits', 'letters'],
    appendOnly: true,
  });
  const heard: unknown[] = [];
  target.on('drop', (_field, node, from, _event, { rows }) => {
    heard.push([node.textContent, from, rows.length]);
    // Returns false for the first drop, which refuses it before an entry is removed, and true from
    // the second on.
    return heard.length > 1;
  });
  await drag('B', entry('Zeta').element(), () => {});
  expect([shown(source), shown(target)]).toEqual(['ABCDE', 'Zeta']);
  await drag('B', entry('Zeta').element(), () => {});
  // B was the source's only selected entry, so its value is empty once B has left, while the
  // target selects what it received.
  expect([shown(source), shown(target), source.getValue(), target.getValue()]).toEqual([
    'ACDE',
    'ZetaB',
    '',
    'B',
  ]);
  expect(heard[1]).toEqual(['Zeta', source, 1]);
  // Nothing moves this way, as the target has no drag group and the source no drop group.
  await drag('Zeta', entry('C').element(), () => {});
  expect(shown(source)).toBe('ACDE');
});
