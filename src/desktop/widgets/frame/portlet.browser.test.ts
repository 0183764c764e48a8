/*
 * Draws widget frames in a real page and checks their title bar, tools, closing and focus from the
 * outside. Most tests take a single frame from the fixture, while those about closing build a
 * column in which frames have neighbours. Preferences, the dock and the page outlive a test, so
 * the hook resets dragging and the page, and a test that closes frames empties the dock itself.
 */
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { preferences } from '#metadata/preferences/preferences';
import { VCDM } from '#workspace/dock/dockModel';
import { Container } from '../../toolkit/base/container';
import type { WidgetPanel } from '../widget';
import { createWidget, drawFrame } from './frameFixture';
import { Portlet } from './portlet';

/**
 * The frame finds its layout by the mere presence of the key `lytContainer` in an owner, and takes
 * that owner's `itemId` as the id.
 */
const layout = { itemId: 'TODAY', lytContainer: true };

afterEach(() => {
  preferences.setAppDrag(false);
  document.body.replaceChildren();
});

test('the metadata and the user decide on the title bar, and whether it moves the frame', () => {
  // Draws a new frame on each call, because a frame reads the preference and its metadata only
  // once, in `initComponent`.
  const look = (entry?: Partial<WidgetEntry>) => {
    const { frame } = drawFrame(entry);
    return [frame.headerElement?.querySelector('h2')?.textContent, frame.draggable];
  };
  // The tags come back as text, so the title is not parsed as markup. Otherwise this would read
  // "Open orders".
  expect(look()).toEqual(['Open <b>orders</b>', false]);
  preferences.setAppDrag('Y');
  expect(look()).toEqual(['Open <b>orders</b>', true]);
  // The preference is still "Y" here, so this shows that a frame without a title bar can't be
  // dragged in any case.
  expect(look({ WGT_HEADER_IND: 'N' })).toEqual([undefined, false]);
});

test('a title that the widget gives is kept, but never that it is loading', () => {
  const { frame, entry } = drawFrame();
  frame.setTitle('Loading..');
  expect([frame.title, entry.WGT_TITLE]).toEqual(['Open <b>orders</b>', 'Open <b>orders</b>']);
  frame.setTitle('Orders by buyer');
  expect([frame.title, entry.WGT_TITLE]).toEqual(['Orders by buyer', 'Orders by buyer']);
});

test('the tools follow the view on show', () => {
  const { frame } = drawFrame();
  const shown = () => Object.values(frame.toolMap).filter((tool) => tool.isVisible());
  expect(shown().map(({ id }) => id)).toEqual(['close']);
  frame.showToolIcon({ COLLAPSE_IND: true, TOOLS_IND: true });
  expect(shown().map(({ id }) => id)).toEqual(['toggle', 'pin', 'close']);
  // Listens only now, so that the layouts of the first drawing don't count.
  const laidOut = vi.fn();
  frame.owner?.on('afterlayout', laidOut);
  frame.tool('toggle')?.element.click();
  expect(frame.collapsed).toBe(true);
  expect(frame.tool('toggle')?.element.ariaExpanded).toBe('false');
  expect(laidOut).toHaveBeenCalled();
  expect(vq.ux.Portlet).toBe(Portlet);
});

test('a widget that moves to another frame has its tools there, too', () => {
  // A header that can do no more than answer which tools its view has, which is what the second
  // frame asks after rendering.
  const mvh = { isToolsAvailable: () => ({ TOOLS_IND: true }) } as unknown as WidgetPanel['mvh'];
  const { frame } = drawFrame({}, createWidget({ mvh }));
  const other = new Portlet({
    itemId: 'ORDERS_PORTLET',
    items: frame.widget,
    renderTo: document.body,
  });
  onTestFinished(() => other.destroy());
  expect(other.tool('pin')?.isVisible()).toBe(true);
});

function drawColumn(...ids: string[]): Container {
  const items = ids.map((id) => ({
    xtype: 'portlet',
    itemId: `${id}_PORTLET`,
    title: id,
    items: { itemId: id },
  }));
  return new Container({ ...layout, items, renderTo: document.body });
}

test('a double click closes one frame, and not the one that moves up', async () => {
  const owner = drawColumn('ORDERS', 'BIDS', 'STOCK');
  // After the first click BIDS moves up to where ORDERS was, so the second click could close it as
  // well.
  await userEvent.dblClick((owner.items[0] as Portlet).tool('close')?.element as HTMLElement);
  expect(owner.items.map(({ itemId }) => itemId)).toEqual(['BIDS_PORTLET', 'STOCK_PORTLET']);
  VCDM.emptyAppDock();
});

test('a frame that closes passes the focus on to its neighbour', () => {
  const owner = drawColumn('ORDERS', 'BIDS', 'STOCK');
  const close = (position: number) => {
    const frame = owner.items[position] as Portlet;
    // Focus is passed on only if it lies inside the closing frame.
    frame.tool('close')?.element.focus();
    frame.handleClose();
    // A frame that receives the focus takes its title as label, so the label tells which one it
    // was.
    return document.activeElement?.ariaLabel;
  };
  // The first call closes BIDS, and STOCK follows it. The second closes STOCK, now the last, so
  // the focus goes back to ORDERS.
  expect([close(1), close(1)]).toEqual(['STOCK', 'ORDERS']);
  VCDM.emptyAppDock();
});
