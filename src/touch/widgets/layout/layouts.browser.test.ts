/*
 * Checks how layouts load, arrange and end their widgets, from the opening of a workspace to the
 * paragraphs its widgets show. A test opens layouts, then lets the metadata of chosen widgets
 * arrive with answer, so it controls the order of arrival. Column widths are measured on the page,
 * which makes the size of the viewport part of the set-up.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { Portlet } from '../portlet/portlet';
import { showWidget } from '../single/showWidget';
import {
  answer,
  emptyWidget,
  entry,
  find,
  layout,
  leave,
  open,
  prepare,
  textsOf,
} from '../widgetFixture';

beforeEach(async () => {
  vi.restoreAllMocks();
  // Some tests make widgets fail on purpose, so logged errors are kept quiet.
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  prepare();
  // W4 is left out, so a test can ask for a widget that has no metadata and supply it later.
  for (const id of ['W1', 'W2', 'W3']) emptyWidget(id);
  // One test narrows the screen, so each starts again from the wide one.
  await page.viewport(1024, 768);
});

const address = (pairs: Record<string, string>) => {
  vq.HashManager = { getHashData: () => pairs } as typeof vq.HashManager;
};

/**
 * Gives the width of a column as a rounded percentage of its parent, such as 60 for 600 of 1000
 * pixels.
 */
const shareOf = (selector: string) => {
  const column = find(selector);
  const { width } = (column.parentElement as HTMLElement).getBoundingClientRect();
  return Math.round((100 * column.getBoundingClientRect().width) / width);
};

/**
 * The entries are out of order on purpose, and 10 against 2 shows that positions count as numbers:
 * as text, W3 would come before W1.
 */
const columns = () =>
  layout(
    'L1',
    'TWO-COLUMN',
    [
      entry('W3', { POSITION: '10', BLOCK_POSITION: 'LEFT' }),
      entry('W1', { POSITION: '2', BLOCK_POSITION: 'LEFT' }),
      entry('BROKEN', { POSITION: '3', BLOCK_POSITION: 'LEFT' }),
      entry('', { POSITION: '4' }),
      entry('W2', { POSITION: '1', BLOCK_POSITION: 'RIGHT' }),
    ],
    '60,40',
  );

it('widgets stand in their columns by position, once all have answered, also without a broken one', async () => {
  open(columns());
  answer('W3', 'BROKEN', 'W2');
  // W1 is still expected, so the widgets that have answered wait in the queue and nothing is on
  // the page.
  expect(textsOf('#stack-container p')).toEqual([]);
  answer('W1');
  expect(textsOf('#SHOP_WORKSPACE_CONTAINER > #L1_LAYOUT_CONTAINER #L1_COLUMN_1 p')).toEqual([
    'W1',
    'W3',
  ]);
  expect(textsOf('#L1_COLUMN_2 p')).toEqual(['W2']);
  expect([shareOf('#L1_COLUMN_1'), shareOf('#L1_COLUMN_2')]).toEqual([60, 40]);
  await page.viewport(360, 780);
  // On a narrow screen the columns stand one below the other, each at full width.
  expect([shareOf('#L1_COLUMN_1'), shareOf('#L1_COLUMN_2')]).toEqual([100, 100]);
});

it('widgets whose metadata has not come can be loaded again', async () => {
  const [left, right] = [{ BLOCK_POSITION: 'LEFT' }, { BLOCK_POSITION: 'RIGHT' }];
  open(layout('L1', 'TWO-COLUMN', [entry('W1', left), entry('W4', right)], '50,50'));
  answer();
  const button = page.getByRole('button', { name: 'Try again' });
  await expect.element(button).toBeVisible();
  // The notice is a paragraph inside the portal too, so it is listed after the widget that did
  // load.
  expect(textsOf('#stack-container p')).toEqual(['W1', 'This could not be loaded.']);
  emptyWidget('W4');
  await button.click();
  answer();
  // Only the failed widget is requested again, so W1 appears once and W4 is added below it.
  expect(textsOf('#stack-container p')).toEqual(['W1', 'W4']);
  await expect.element(button).not.toBeInTheDocument();
});

it('the address picks one widget of the workspace that it names, which gets the whole width', () => {
  address({ WORKSPACE_ID: 'SHOP', WIDGET_ID: 'W2' });
  open(columns());
  answer();
  expect(textsOf('#stack-container p')).toEqual(['W2']);
  // The left column stays empty and is dropped, which leaves 100 / 1 percent for the right one.
  expect(shareOf('#L1_COLUMN_2')).toBe(100);

  address({ WORKSPACE_ID: 'OTHER', WIDGET_ID: 'W2' });
  open(columns());
  answer();
  // The address names another workspace, so its widget id is ignored. The left column is read
  // before the right one, which puts W2 last despite its position 1.
  expect(textsOf('#stack-container p')).toEqual(['W1', 'W3', 'W2']);
});

it('a widget in a window is its own, whatever the address and the layout say', () => {
  address({ WORKSPACE_ID: 'SHOP', WIDGET_ID: 'W2' });
  const workspace = open(layout('L1', 'STACK', [entry('W2')]));
  answer();
  const ofLayout = workspace.getWidgetContainer();
  $('#app').append('<div id="window"></div>');
  showWidget(find('#window'), { WIDGET_ID: 'W1', ISLOOKUP: true });
  answer();
  expect(textsOf('#window p')).toEqual(['W1']);
  expect(textsOf('#L1_LAYOUT_CONTAINER p')).toEqual(['W2']);
  // The window gets a container of its own, and the workspace must still hold that of the layout.
  expect(workspace.getWidgetContainer()).toBe(ofLayout);
});

it('a widget that has not come into its window can be loaded again there', async () => {
  open(layout('L1', 'STACK', [entry('W2')]));
  answer();
  $('#app').append('<div id="window"></div>');
  showWidget(find('#window'), { WIDGET_ID: 'W4' });
  answer();
  await expect.poll(() => textsOf('#window p')).toEqual(['This could not be loaded.']);
  emptyWidget('W4');
  await page.getByRole('button', { name: 'Try again' }).click();
  answer();
  expect(textsOf('#window p')).toEqual(['W4']);
});

it('a workspace that the user has left adds no more widgets, and tells each of its own once', () => {
  const gone = vi.fn();
  VWEH.registerHandler('W1', VWEC.VQAPPONDESTROY, gone);
  // W3 never answers before the user leaves, so the second layout keeps W2 waiting in its queue.
  open(layout('L1', 'STACK', [entry('W1')]), layout('L2', 'STACK', [entry('W2'), entry('W3')]));
  answer('W1', 'W2');
  leave();
  expect(gone).toHaveBeenCalledOnce();
  // The spy is set after leaving, so it counts only what the late answer causes: a container that
  // has ended destroys the portlet it is handed.
  const late = vi.spyOn(Portlet.prototype, 'destroy');
  answer('W3');
  expect(gone).toHaveBeenCalledOnce();
  expect(late).toHaveBeenCalled();
  expect(find('#applicationContainer').childElementCount).toBe(0);
});

it('a widget that fails to start leaves the others alone', () => {
  const fail = () => {
    throw new Error('failed');
  };
  // Only the first call fails, which is that of W1. The portal starts each widget on its own, so
  // the error doesn't stop the loop.
  vi.spyOn(Portlet.prototype, 'initiateWidget').mockImplementationOnce(fail);
  // An error in business code before the start must not keep W2 itself from showing.
  VWEH.registerHandler('W2', VWEC.VQAPPBEFOREINITIALIZE, vi.fn().mockImplementationOnce(fail));
  open(layout('L1', 'STACK', [entry('W1'), entry('W2'), entry('W3')]));
  answer();
  expect(textsOf('#stack-container p')).toEqual(['W2', 'W3']);
});

it('a carousel shows its widgets one at a time', () => {
  open(
    layout(
      'L1',
      'CAROUSEL',
      ['W1', 'W2', 'W3'].map((id) => entry(id)),
    ),
  );
  answer();
  const shown = () =>
    [...document.querySelectorAll('p')]
      .filter((one) => one.checkVisibility())
      .map((one) => one.textContent);
  // All three widgets are in the document, so visibility tells which slide is on.
  expect(shown()).toEqual(['W1']);
  find('.carousel-indicators > li:nth-child(3)').click();
  expect(shown()).toEqual(['W3']);
});
