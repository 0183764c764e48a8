/*
 * Drags panels by their title bars in a drawn portal and compares two views of the result: the
 * `items` of the components and the elements on the page. `draw` makes one column for each list of
 * panels and returns readers for both views, a spy for the drop events and a finder for title
 * bars. The page is emptied after each test, so a new portal stands alone.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { dragItem } from '#kit/document/gestures/dragFixture';
import type { Panel } from '../panel/panel';
import { Portal } from './portal';
import type { PortalColumn } from './portalColumn';

const frame = (title: string) => ({ xtype: 'panel', title, draggable: true, height: 60 });

function draw(...columns: object[][]) {
  const drop = vi.fn();
  const portal = new Portal({
    width: 900,
    height: 400,
    items: columns.map((items) => ({ items, columnWidth: 1 / columns.length })),
    listeners: { drop: (record) => drop('drop', record), afterdrop: () => drop('afterdrop') },
    renderTo: document.body,
  });
  const titles = () =>
    portal.items.map(({ items }) => items.map((panel) => (panel as Panel).title).join());
  /** Returns the titles that each column shows on the page, which has to follow the components. */
  const shown = () =>
    portal.items.map(({ element }) =>
      [...element.children].map((panel) => panel.querySelector('h2')?.textContent).join(),
    );
  // Looks the panel up at the time of the call, so after a move the same numbers can mean another
  // panel.
  const header = (column: number, index: number) => {
    const panel = portal.items[column]?.items[index] as Panel;
    return panel.headerElement as HTMLElement;
  };
  return { portal, drop, titles, shown, header };
}

beforeEach(() => page.viewport(1200, 800));

afterEach(() => {
  document.body.replaceChildren();
});

test('a frame is dragged by its title bar within a column, to another and to an empty one', async () => {
  const { portal, drop, titles, shown, header } = draw(
    [frame('Orders'), frame('Bids')],
    [frame('Contacts')],
    [],
  );
  const [first, second, third] = portal.items as [PortalColumn, PortalColumn, PortalColumn];
  // Kept before the first move, because the later records must name this same component wherever
  // it stands.
  const orders = first.items[0];
  // Bids then stands before Orders on the page, so one other panel precedes it and the position is
  // 1.
  await dragItem(header(0, 0), header(0, 1));
  expect(titles()).toEqual(['Bids,Orders', 'Contacts', '']);
  await dragItem(header(0, 1), header(1, 0));
  expect(titles()).toEqual(['Bids', 'Orders,Contacts', '']);
  expect(shown()).toEqual(titles());
  // An empty column has no title bar to aim at, so the target is the column itself.
  await dragItem(header(1, 0), third.element);
  expect(titles()).toEqual(['Bids', 'Contacts', 'Orders']);
  // A new layout must keep the order that the drags have left.
  portal.doLayout();
  expect(shown()).toEqual(titles());
  expect(drop.mock.calls).toEqual(
    [
      { panel: orders, column: first, position: 1 },
      { panel: orders, column: second, position: 0 },
      { panel: orders, column: third, position: 0 },
    ].flatMap((record) => [['drop', record], ['afterdrop']]),
  );
});

test('Escape, a refusal and the end of the portal leave all as it was', async () => {
  const { portal, drop, titles, shown, header } = draw([frame('Orders')], [frame('Bids')]);
  const before = ['Orders', 'Bids'];
  // Runs something once in the middle of the next drag, so it must be called before that drag.
  // Orders is alone in the first column, so an empty first column means that its element has left.
  const during = (run: () => void) => {
    const observer = new MutationObserver(() => {
      if (shown()[0] !== '') return;
      // Stops watching first, since `run` can change the page again.
      observer.disconnect();
      run();
    });
    observer.observe(portal.element, { subtree: true, childList: true });
  };
  during(() => {
    const press = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true });
    document.body.dispatchEvent(press);
  });
  await dragItem(header(0, 0), header(1, 0));
  expect([titles(), shown()]).toEqual([before, before]);

  // The refused insert leaves the owner as it was, so `takeDrop` only lays out again, which moves
  // the element back, and fires no event.
  portal.items[1]?.on('beforeadd', () => false);
  await dragItem(header(0, 0), header(1, 0));
  expect([titles(), shown()]).toEqual([before, before]);

  during(() => portal.destroy());
  await dragItem(header(0, 0), header(1, 0));
  expect(document.body.childElementCount).toBe(0);
  expect(drop).not.toHaveBeenCalled();
});

test('tools, the titles of inner panels and frames that stand fast start no drag', async () => {
  const inner = { title: 'Details' };
  const movable = { ...frame('Orders'), height: 200, tools: [{ id: 'close' }], items: [inner] };
  const { titles, header } = draw([movable, { ...frame('Bids'), draggable: false }], []);
  const orders = header(0, 0).parentElement as HTMLElement;
  // The button of the tool is `fixed`, the inner panel isn't an item of the column and so never
  // gets `vq-movable`, and Bids has `draggable: false`.
  const starts = [
    orders.querySelector('button'),
    orders.querySelectorAll('header')[1],
    header(0, 1),
  ];
  for (const start of starts) {
    // The second column is empty, so a drag that did start would show in the titles.
    await dragItem(start as Element, document.querySelectorAll('.vq-portal-column')[1] as Element);
  }
  expect(titles()).toEqual(['Orders,Bids', '']);
});
