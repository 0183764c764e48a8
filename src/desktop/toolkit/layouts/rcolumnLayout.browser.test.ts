/*
 * Draws columns in a container of 1000 by 300 pixels, moves the bars between them by dragging or
 * by key, and compares the widths. In each expected row, the widths and the gaps between the
 * columns add up to the room of the container. Several tests then double the container's width,
 * which shows that shares are stored and not pixels.
 */
import { afterEach, expect, it, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Container } from '../base/container';
import { dragBy } from '../splitting/dragFixture';
import '../styles/sizes.css';
import './rcolumnLayout';

const drawWith = (layoutConfig: object, ...items: object[]) =>
  new Container({
    layout: 'rcolumn',
    layoutConfig,
    childType: 'component',
    width: 1000,
    height: 300,
    items,
    renderTo: document.body,
  });

const draw = (...items: object[]) => drawWith({}, ...items);

/**
 * One half and two quarters of the width.
 */
const thirds = [0.5, 0.25, 0.25].map((columnWidth) => ({ columnWidth }));
const widths = ({ items }: Container) => items.map((column) => column.getWidth());
const bars = ({ element }: Container) => [...element.querySelectorAll('[role=separator]')];

afterEach(() => {
  document.body.replaceChildren();
  document.body.dir = '';
});

it.each([
  ['ltr', 1],
  ['rtl', -1],
])('the user resizes columns by the bars between them (%s)', (dir, sign) => {
  // From right to left, the end of a column is its left side, so the same drag needs the opposite
  // sign.
  document.body.dir = dir;
  const container = draw(...thirds);
  // Each column but the last gives up 5 pixels for its bar: 500 - 5 and 250 - 5. The last takes
  // what is left, 250.
  expect(widths(container)).toEqual([495, 245, 250]);
  const [first, second] = bars(container) as [Element, Element];
  expect(first.getBoundingClientRect()).toMatchObject({ width: 5, height: 300 });

  dragBy(first, 100 * sign, 0);
  expect(widths(container)).toEqual([595, 145, 250]);
  // Another pass must find the same widths in the stored shares.
  container.doLayout();
  expect(widths(container)).toEqual([595, 145, 250]);
  // Only 150 of the 900 pixels take effect, since the last column keeps 100.
  dragBy(second, 900 * sign, 0);
  expect(widths(container)).toEqual([595, 295, 100]);
  container.setWidth(2000);
  // A share includes the gap: (595 + 5) / 1000 = 0.6, and 0.6 * 2000 - 5 = 1195.
  expect(widths(container)).toEqual([1195, 595, 200]);
});

test('a column that needs its width takes it from all columns behind it', async () => {
  const container = draw({ columnWidth: 0.5, resizeWidth: 495 }, ...thirds.slice(1));
  const [first] = bars(container) as [HTMLElement];
  dragBy(first, 250, 0);
  // The second column gives 145 pixels and stops at 100, so the third gives the other 105.
  expect(widths(container)).toEqual([745, 100, 145]);
  first.focus();
  await userEvent.keyboard('{ArrowLeft}');
  // An arrow key moves the bar by 10 pixels, and here only the direct neighbour gains them.
  expect(widths(container)).toEqual([735, 110, 145]);
});

test('columns can be as high as their content, and leave room at the end', () => {
  const html = '<p style="height: 40px; margin: 0"></p>';
  const columns = [0.5, 0.5].map((columnWidth) => ({ columnWidth, html }));
  const container = drawWith({ fitHeight: false, scrollOffset: 20 }, ...columns);
  expect(container.items.map((column) => column.getHeight())).toEqual([40, 40]);
  // The free 20 pixels leave 980: half is 490, less 5 for the bar.
  expect(widths(container)).toEqual([485, 490]);
});

test('columns may have a width of their own, at first and later', () => {
  const container = draw({ width: 301 }, { columnWidth: 0.5 }, { columnWidth: 0.5 });
  // The fixed column and its gap leave 1000 - 306 = 694, of which each share is 347.
  expect(widths(container)).toEqual([301, 342, 347]);
  const [first, second] = container.items;
  first?.setWidth(400);
  second?.setWidth(243);
  // This pass turns the given widths into shares for all three columns, so the first grows to 405
  // / 1000 * 2000 - 5 = 805 later.
  container.doLayout();
  expect(widths(container)).toEqual([400, 243, 347]);
  container.setWidth(2000);
  expect(widths(container)).toEqual([805, 491, 694]);
});

test('columns that the user cannot resize share the width with the gaps between them', () => {
  expect(widths(drawWith({ split: false }, ...thirds))).toEqual([500, 250, 250]);
  const halves = [{ width: 300 }, { columnWidth: 0.5 }, { columnWidth: 0.5 }];
  expect(widths(drawWith({ split: false }, ...halves))).toEqual([300, 350, 350]);
  const container = drawWith({ split: false, margin: 10 }, ...thirds);
  expect(widths(container)).toEqual([490, 240, 250]);
  expect(bars(container)).toEqual([]);
});

// The bar is 5 pixels wide, and a margin behind it fills the other 7 of the gap of 12.
test('a bar stands at the start of a wider gap, which stays as wide', () => {
  const container = drawWith({ margin: 12 }, ...thirds);
  expect(widths(container)).toEqual([488, 238, 250]);
  const [first] = bars(container) as [Element];
  expect(first.getBoundingClientRect()).toMatchObject({ left: 488, width: 5 });
  dragBy(first, 100, 0);
  expect(widths(container)).toEqual([588, 138, 250]);
  container.setWidth(2000);
  expect(widths(container)).toEqual([1188, 288, 500]);
});

test('a bar goes with its column', () => {
  const container = draw(...thirds);
  const order = () => [...container.element.children].map(({ role }) => role ?? 'column');
  expect(order()).toEqual(['column', 'separator', 'column', 'separator', 'column']);
  // The bar of the removed column goes with the next pass, while that of the first column stays.
  // The new column has to come behind that bar, as the third child.
  container.remove(1);
  container.doLayout();
  container.insert(1, { columnWidth: 0.25 });
  container.doLayout();
  expect(order()).toEqual(['column', 'separator', 'column', 'separator', 'column']);
  expect(container.items[1]?.element).toBe(container.element.children[2]);
  container.removeAll();
  container.doLayout();
  expect(order()).toEqual([]);
});
