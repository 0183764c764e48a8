/*
 * Uses the five panels together in a browser and checks what the user gets: the offered cards, the
 * caption with the number, and the columns to be saved. Each test draws the panels itself, since
 * some need their own model, and puts them into the shared `panels`, which the helpers read and
 * which is destroyed after the test. The helpers look at the page at the moment of the call, so
 * steps that take time have to poll them.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { Block, StoreWidget } from '../storeTypes';
import { drawPanels, widget } from './storeFixture';

let panels: ReturnType<typeof drawPanels>;

// Leaves room for the two columns of the fixture, 300 and 900 pixels, side by side.
beforeEach(() => page.viewport(1280, 800));
afterEach(() => panels.store.destroy());

const namesIn = (root: HTMLElement) =>
  [...root.querySelectorAll('h4')].map(({ textContent }) => textContent);
const offered = () => namesIn(panels.availableWidgetPanel.element);
/**
 * This is the text of the whole bar, so the hint "Proportion" follows the number.
 */
const caption = () => panels.selectedWidgetPanel.topBar?.element.textContent;
/**
 * The card is the parent of its heading. Without such a heading the result is undefined, in spite
 * of the type.
 */
function cardOf(root: HTMLElement, name: string): HTMLElement {
  const heading = [...root.querySelectorAll('h4')].find(({ textContent }) => textContent === name);
  return heading?.parentElement as HTMLElement;
}

const toolOf = (root: HTMLElement, name: string, tool: string) =>
  page.elementLocator(cardOf(root, name)).getByRole('button', { name: tool });

/**
 * Gives one text per column, with the IDs from top to bottom. An empty column gives an empty text.
 */
const saved = () => {
  const { LEFT, CENTER, RIGHT } = panels.selectedWidgetPanel.getLayoutData().CHILD_WIDGETS;
  return [LEFT, CENTER, RIGHT].map((column) => column.map(({ WIDGET_ID }) => WIDGET_ID).join(' '));
};

test('a widget is offered only once, and a double click adds it alone', async () => {
  panels = drawPanels();
  // The first caption is made from " 0 " with its spaces. Later ones come from the plain number,
  // so the same count reads "(0)" after the removal below.
  expect([offered(), caption()]).toEqual([
    ['Orders', 'Invoices', 'Old orders'],
    'Selected widgets ( 0 ) Proportion',
  ]);
  // A click on the text of a card adds nothing.
  await page.getByText('About Orders').click();
  await toolOf(panels.availableWidgetPanel.element, 'Orders', 'Add').dblClick();
  // On pages without effects, the next card is already under the pointer at the second click.
  toolOf(panels.availableWidgetPanel.element, 'Invoices', 'Add')
    .element()
    .dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 2 }));
  // A widget without a stored column goes where the fewest cards are, here to the left of two
  // empty columns.
  expect([saved(), caption()]).toEqual([['W1', '', ''], 'Selected widgets (1) Proportion']);
  // The card can stay in the row until it has faded, so the names are polled.
  await expect.poll(offered).toEqual(['Invoices', 'Old orders']);

  await page.getByRole('button', { name: 'People' }).click();
  // Removed while another category is on show: the card mustn't turn up among the people, but has
  // to be back under "Lists".
  await toolOf(panels.selectedWidgetPanel.element, 'Orders', 'Remove').click();
  expect([offered(), caption()]).toEqual([['Buyers'], 'Selected widgets (0) Proportion']);
  await page.getByRole('button', { name: 'Lists' }).click();
  expect(offered()).toEqual(['Orders', 'Invoices', 'Old orders']);
});

test('the filter looks at names, and waits for Go or Enter', async () => {
  panels = drawPanels();
  const filter = page.getByRole('textbox', { name: 'Filter' });
  await filter.fill('ORDERS');
  expect(offered()).toHaveLength(3);
  await page.getByRole('button', { name: 'Go' }).click();
  expect(offered()).toEqual(['Orders', 'Old orders']);
  // Every description begins with "About" but no name contains it, so an empty row proves that
  // descriptions aren't searched.
  await filter.fill('about');
  await userEvent.keyboard('{Enter}');
  expect(offered()).toEqual([]);
  await page.getByRole('button', { name: 'Lists' }).click();
  expect([offered().length, filter.element()]).toMatchObject([3, { value: '' }]);
});

test('the keys add one widget after the other, and a key that is pressed twice at once adds one', async () => {
  panels = drawPanels();
  // Starts at the last card, which has no next one, so the focus has to move back to the card
  // before it.
  cardOf(panels.availableWidgetPanel.element, 'Old orders').querySelector('button')?.focus();
  await userEvent.keyboard('{Enter}{Enter}');
  expect(caption()).toBe('Selected widgets (1) Proportion');
  await userEvent.keyboard(' {Enter}');
  // Only the total counts here. An empty centre leaves two spaces in the joined text, as in "W3 W1
  // W2", hence the split at runs of spaces.
  expect(saved().join(' ').trim().split(/ +/)).toHaveLength(3);
  await expect.poll(offered).toEqual([]);
  // With no card left to take the focus, it goes to the filter.
  await expect.element(page.getByRole('textbox', { name: 'Filter' })).toHaveFocus();
});

test('a stored workspace comes with all its widgets, in their columns', async () => {
  const inColumn = (BLOCK_POSITION: Block, stored: StoreWidget) => ({ ...stored, BLOCK_POSITION });
  panels = drawPanels({
    isUpdate: () => true,
    getSelectedWorkspaceDisplayName: () => 'My corner',
    getSelectedWorkspaceLayoutCategory: () => 'TWO-COLUMN',
    getSelectedWorkspaceLayoutProportion: () => '40,60',
    // Covers three cases: a widget of a category that isn't on show, one that must vanish from the
    // offer, and one that no category lists but that still has to be kept.
    getSelectedWorkspaceLayoutwidget: () => [
      inColumn('RIGHT', widget(4, 'Buyers')),
      inColumn('RIGHT', widget(2, 'Invoices')),
      inColumn('LEFT', widget(9, 'In no category')),
    ],
  });
  expect(panels.propertyPanel.getWorkspaceName()).toBe('My corner');
  expect([offered(), caption()]).toEqual([
    ['Orders', 'Old orders'],
    'Selected widgets (3) Proportion',
  ]);
  expect(panels.selectedWidgetPanel.getLayoutData()).toMatchObject({
    PROPORTION: '40,60',
    LAYOUT_CATAGORY: 'TWO-COLUMN',
  });
  // The right column keeps the stored order, W4 before W2.
  expect(saved()).toEqual(['W9', '', 'W4 W2']);
});

test('the editor fills the room that the window leaves, and the columns keep their shares', () => {
  panels = drawPanels();
  const { selectedWidgetPanel: panel } = panels;
  for (const [width, height] of [
    [900, 300],
    [600, 500],
  ]) {
    // First lower than the fixture made it, then narrower and higher, so the editor has to shrink
    // and grow.
    panel.setSize(width, height);
    const { clientWidth, clientHeight, scrollWidth, scrollHeight } = panel.body;
    // Equal sizes mean that nothing overflows, so the panel needs no scroll bars.
    expect([scrollWidth, scrollHeight]).toEqual([clientWidth, clientHeight]);
    expect(panel.listView.getHeight()).toBe(clientHeight);
    // Leaves only the width of a scroll bar.
    expect(panel.listView.getWidth()).toBeGreaterThan(clientWidth - 20);
    // A new workspace begins with 33, 33 and 34. Its layout has two columns, so the second has the
    // remaining 67.
    expect(panel.getLayoutData().PROPORTION).toBe('33,67');
  }
});

test('only several columns have lines to drag', async () => {
  panels = drawPanels();
  const hint = page.getByText('Proportion');
  await expect.element(hint).toBeVisible();
  // A single column has no neighbour to share the width with, so the hint goes, and it must return
  // with three.
  await page.getByRole('button', { name: 'STACK' }).click();
  await expect.element(hint).not.toBeVisible();
  await page.getByRole('button', { name: 'THREE-COLUMN' }).click();
  await expect.element(hint).toBeVisible();
});
