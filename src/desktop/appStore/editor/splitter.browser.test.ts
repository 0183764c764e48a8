/*
 * Drives the editor in a real page, with mouse and keyboard, and compares what the user sees with
 * what would be saved. Each test calls create once, which puts the editor into a shared variable
 * that the helpers read, so none of them works before it. The clean-up destroys that editor and
 * clears the shared callback, so that no test sees the calls of another.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Row } from '../../toolkit/data/row';
import { dragBy } from '../../toolkit/splitting/dragFixture';
import { chosenCard } from '../panels/card/widgetCard';
import type { EditorSettings, StoreWidget } from '../storeTypes';
import { Splitter } from './splitter';

const removed = vi.fn();
let editor: Splitter;

/**
 * The index is the character code of the name's first letter, so that a removal can be recognised
 * by its number: "a" gives 97.
 */
const widget = (name: string, more?: Partial<StoreWidget>): StoreWidget => ({
  WIDGET_ID: name,
  WGT_INDEX: String(name.charCodeAt(0)),
  WIDGET_NAME: `Widget ${name}`,
  ...more,
});

/**
 * The given settings come last and win over the defaults. Without renderTo the editor isn't on the
 * page until a test renders it.
 */
const create = (settings?: Partial<EditorSettings>) => {
  editor = new Splitter({
    width: 720,
    containerHeight: 300,
    proportion: [33, 33, 34],
    totalColumns: 3,
    tpl: chosenCard as EditorSettings['tpl'],
    listeners: { removewgt: removed },
    ...settings,
  });
  return editor;
};

/** Adds widgets as the user does. */
const add = (...names: string[]) => {
  for (const name of names) {
    const row = new Row({}, widget(name));
    editor.addItem(editor.panelCreator(row), row.json as StoreWidget);
  }
};

const columns = () => [...editor.element.querySelectorAll<HTMLElement>('[data-item-id^=WRAPPER]')];

/** Returns the bars between the columns, from the left. */
const bars = () =>
  [...editor.element.querySelectorAll('[role=separator]')].toSorted(
    (one, other) => one.getBoundingClientRect().left - other.getBoundingClientRect().left,
  );

/** Reads the columns from the page, from the left: "a b | c | d". */
const shown = () =>
  columns()
    .filter((column) => column.checkVisibility())
    .map((column) =>
      [...column.querySelectorAll<HTMLElement>(':scope > .vq-panel-body > [data-item-id]')]
        .map(({ dataset }) => dataset.itemId?.replace(/_WGT$/, ''))
        .join(' '),
    )
    .join(' | ');

/**
 * Reads the stored blocks instead of the page. With two columns the middle block is empty, so this
 * text can differ from that of shown.
 */
const saved = () => {
  const { LEFT, CENTER, RIGHT } = editor.getLayoutData().CHILD_WIDGETS;
  return [LEFT, CENTER, RIGHT]
    .map((entries) => entries.map(({ WIDGET_ID }) => WIDGET_ID).join(' '))
    .join(' | ');
};

const tool = (id: string, name: string) =>
  editor.element.querySelector(
    `[data-item-id="${id}"] [data-tool="quorvel${name}"]`,
  ) as HTMLElement;

beforeEach(() => page.viewport(1280, 800));

// The editor goes before the page is emptied, while its elements are still in place. The direction
// is reset because one test mirrors the page.
afterEach(() => {
  editor.destroy();
  document.body.replaceChildren();
  document.body.dir = '';
  removed.mockClear();
});

test('a stored workspace comes back as it was saved, and later cards go where there is room', () => {
  create({ totalColumns: 2, proportion: [32, 68] });
  // The block of each widget decides its column here, so a and c_WGT share the right one although
  // b comes between them.
  editor.createItems([
    widget('a', { BLOCK_POSITION: 'RIGHT' }),
    widget('b', { BLOCK_POSITION: 'LEFT' }),
    widget('c_WGT', { BLOCK_POSITION: 'RIGHT' }),
  ]);
  editor.render(document.body);
  expect(shown()).toBe('b | a c_WGT');
  expect(editor.getLayoutData()).toMatchObject({
    PROPORTION: '32,68',
    LAYOUT_CATAGORY: 'TWO-COLUMN',
  });
  expect(saved()).toBe('b |  | a c_WGT');
  // A widget that is added again still has the name of its old column.
  editor.createItems([widget('d', { BLOCK_POSITION: 'RIGHT' })]);
  // The left column has one card and the right one two, so d goes to the left.
  expect(shown()).toBe('b d | a c_WGT');
});

test('the number of columns changes, and then they have their first widths again', () => {
  create({ renderTo: document.body });
  add('a', 'b', 'c', 'd');
  // The first three cards each find an empty column. Then all are equal, and d goes to the
  // leftmost.
  expect(shown()).toBe('a d | b | c');
  expect(editor.getLayoutData().PROPORTION).toBe('33,33,34');
  // 36 pixels are 5 per cent of 720, so the left column falls from 33 to 28 and its neighbour
  // rises from 33 to 38.
  dragBy(bars()[0] as Element, -36, 0);
  expect(editor.getLayoutData().PROPORTION).toBe('28,38,34');
  editor.convertTo2column();
  expect([shown(), editor.getLayoutData().PROPORTION]).toEqual(['a d | b c', '33,67']);
  editor.convertTo1column();
  // The cards of the middle column stay first, and those of the left one follow.
  expect([shown(), editor.getLayoutData().PROPORTION]).toEqual(['b c a d', 100]);
  expect(editor.getHeight()).toBeGreaterThan(400);
  editor.convertTo3column();
  // Going back to three columns doesn't spread the cards again; they stay in the middle.
  expect([shown(), editor.getLayoutData().PROPORTION]).toEqual([' | b c a d | ', '33,33,34']);
});

test('the share of a single column says nothing about two', () => {
  create({ totalColumns: 1, proportion: [99], renderTo: document.body });
  editor.convertTo2column();
  // The stored 99 belongs to a single column, so two columns start with 33 and 67 instead.
  expect(editor.getLayoutData().PROPORTION).toBe('33,67');
});

test('no column is dragged out of sight', () => {
  create({ renderTo: document.body });
  const [left, right] = bars() as [Element, Element];
  dragBy(left, 700, 0);
  dragBy(right, -700, 0);
  // Both drags go far beyond the neighbouring column, yet the narrowest column keeps 144 pixels, a
  // fifth of the 720.
  expect(Math.min(...columns().map(({ offsetWidth }) => offsetWidth))).toBe(144);
});

test('a card moves at once, its picture fades, and the focus goes along', async () => {
  create({ renderTo: document.body });
  add('a', 'b', 'c', 'd');
  await userEvent.click(tool('a', 'Move'));
  await page.getByRole('button', { name: 'Right', exact: true }).click();
  // The card keeps its height, so a, the first of its column, lands above b.
  expect([shown(), saved()]).toEqual(['d | a b | c', 'd | a b | c']);
  expect(document.activeElement).toBe(tool('a', 'Move'));
  const pictures = () => [...editor.element.querySelectorAll('[inert]')];
  // There is one picture, and it stands where a was, directly before d.
  expect(pictures().map((picture) => picture.nextElementSibling)).toEqual([
    editor.element.querySelector('[data-item-id=d_WGT]'),
  ]);
  // The focus has stayed on the tool of the moved card, so Enter opens the menu again, with the
  // focus on its first button.
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('button', { name: 'Up', exact: true })).toHaveFocus();
  // Three tabs lead from Up past Left and Right to Down, which puts a below b.
  await userEvent.keyboard('{Tab}{Tab}{Tab}{Enter}');
  expect(shown()).toBe('d | b a | c');
  // The picture is removed only when its fading ends, so the test has to wait.
  await expect.poll(pictures).toEqual([]);
});

test('a card is removed once, whatever the user presses meanwhile', async () => {
  create({ renderTo: document.body });
  editor.convertTo1column();
  add('a', 'b', 'c', 'd');
  const height = editor.getHeight();
  await userEvent.dblClick(tool('a', 'Remove'));
  // On pages without effects, the next card is already under the pointer at the second click.
  tool('b', 'Remove').dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 2 }));
  // Two clicks and the late one remove a single card, and the callback runs once, with a's index
  // as a number.
  expect([saved(), removed.mock.calls]).toEqual([' | b c d | ', [[97]]]);
  await userEvent.click(tool('b', 'Help'));
  expect(saved()).toBe(' | b c d | ');
  tool('b', 'Remove').focus();
  // The first space removes b and moves the focus to the same tool of c. The second must not
  // remove c as well.
  await userEvent.keyboard('  ');
  expect(saved()).toBe(' | c d | ');
  expect(document.activeElement).toBe(tool('c', 'Remove'));
  // The height is polled because it need not have shrunk by the time the card is gone.
  await expect.poll(() => editor.getHeight()).toBeLessThan(height);
});

test('from right to left a card goes to the side that the button names', async () => {
  document.body.dir = 'rtl';
  create({ renderTo: document.body });
  add('a', 'b');
  const leftOf = (id: string) => tool(id, 'Move').getBoundingClientRect().left;
  // In a mirrored page the first column lies on the right, so a starts to the right of b.
  expect(leftOf('a')).toBeGreaterThan(leftOf('b'));
  await userEvent.click(tool('a', 'Move'));
  const left = page.getByRole('button', { name: 'Left', exact: true }).element();
  const right = page.getByRole('button', { name: 'Right', exact: true }).element();
  expect(left.getBoundingClientRect().left).toBeLessThan(right.getBoundingClientRect().left);
  await userEvent.click(left);
  // Here left is the direction of reading, so the card goes on to the next column and stands above
  // b.
  expect(shown()).toBe(' | a b | ');
});

test('an editor takes its menu and its fading pictures along', async () => {
  create({ renderTo: document.body });
  add('a', 'b');
  await userEvent.click(tool('a', 'Remove'));
  await userEvent.click(tool('b', 'Move'));
  // At this point the menu of b is open and the picture of a may still be fading. The clean-up
  // destroys the same editor again, so a second call has to work too.
  editor.destroy();
  expect(document.body.childElementCount).toBe(0);
});
