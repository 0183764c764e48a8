/*
 * Checks on a real page how layouts distribute widgets over their columns. Each test starts with
 * restored mocks, four described widgets and an empty address behind the hash manager. After that,
 * build writes one workspace with one layout into the metadata, creates the layout and hands it to
 * the widget container, which needs the finished columns.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { ColumnsKind, WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { createHost, describeWidget, find, prepare, textsOf } from '../widgets/widgetFixture';

let address: Record<string, string>;

beforeEach(async () => {
  vi.restoreAllMocks();
  prepare();
  address = {};
  vq.HashManager = { getHashData: () => address } as typeof vq.HashManager;
  for (const id of ['W1', 'W2', 'W3', 'W4']) describeWidget(id);
  await page.viewport(1200, 800);
});

const entry = (WIDGET_ID: string, BLOCK_POSITION?: string): WidgetEntry => ({
  WIDGET_ID,
  BLOCK_POSITION,
  WI_CHANNEL_ID: 'A',
});

const widgets = [entry('W1', 'LEFT'), entry('W2', 'left'), entry('W3', 'RIGHT'), entry('W4')];

function build(layout: ColumnsKind, layoutProportion?: string, CHILD_WIDGETS = widgets): void {
  const layoutRecord = {
    LAYOUT_ID: 'L1',
    LAYOUT_LAYOUT: layout,
    LD_CHANNEL_ID: 'A',
    CHILD_WIDGETS,
  };
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [{ WORKSPACE_ID: 'WS1', WD_CHANNEL_ID: 'A', CHILD_LAYOUTS: [layoutRecord] }],
  });
  const elem = $(createHost());
  // The registry may not know a layout, as with CAROUSEL below. The container then gets no layout
  // object and draws without columns.
  const isKnown = VLCR.findCmp({ COMP_TYPE: layout });
  const layoutType = isKnown
    ? VLCR.createInstance(
        { COMP_TYPE: layout },
        { parent: elem, LAYOUT_ID: 'L1', layoutProportion },
      )
    : undefined;
  VLCR.createInstance(
    { CONTAINER_TYPE: 'WIDGET' },
    {
      elem,
      LAYOUT_ID: 'L1',
      WORKSPACE_ID: 'WS1',
      layout,
      layoutType: layoutType ?? undefined,
      uData: {},
    },
  );
}

const columns = () =>
  [...find('[item_id="TWO-COLUMN"]').children].map(({ id, className }) => `${id} ${className}`);

const big = 'content-block L1_bigColumnConfig content-left';
const small = 'aside-block L1_smallColumnConfig content-right';

it.each([
  ['70,30', [big, small], 2],
  ['30,70', [small, big], 0.5],
  ['50,50', [small, big], 1],
  [undefined, [small, big], 1],
  ['wide,narrow', [small, big], 1],
])('the proportions %s put the columns into this order', async (proportion, order, ratio) => {
  build('TWO-COLUMN', proportion);
  expect(columns()).toEqual(order);
  const widths = () =>
    [...find('[item_id="TWO-COLUMN"]').children].map((one) => one.getBoundingClientRect().width);
  const [left = 0, right = 0] = widths();
  // The ratio for 70,30 is 2 and not 70 / 30 = 2.33, because the proportions only choose the order
  // of the columns and not their widths.
  expect(left / right).toBeCloseTo(ratio, 1);
  await page.viewport(767, 800);
  // On a page of 767 pixels both columns are equally wide, so the set keeps one value.
  expect(new Set(widths()).size).toBe(1);
});

it('a widget stands on the left only if it says so, or says nothing', () => {
  build('TWO-COLUMN', '70,30');
  // W4 names no position and goes to the left. W2 says "left" in small letters, which differs from
  // "LEFT", and so it joins W3.
  expect(textsOf('#content-block p')).toEqual(['W1', 'W4']);
  expect(textsOf('#aside-block p')).toEqual(['W2', 'W3']);
  expect(find('[item_id="WGT_CONTAINER_L1"] > [item_id="TWO-COLUMN"] #SPAN_2 p').textContent).toBe(
    'W3',
  );
  expect(address.P_TITLE).toBe(' ');
});

it('a stack keeps the order of the metadata, also where the binding lacks the layout', () => {
  build('STACK');
  expect(textsOf('[item_id="STACK"] > .L1_stackColumnConfig p')).toEqual(['W1', 'W2', 'W3', 'W4']);
  $(document.body).empty();
  build('CAROUSEL');
  expect(textsOf('[item_id="WGT_CONTAINER_L1"] > p')).toEqual(['W1', 'W2', 'W3', 'W4']);
});

it('a record without a widget leaves its element empty, and the others are drawn', () => {
  const logged = vi.spyOn(LOGGER, 'error').mockReturnValue();
  build('STACK', '', [entry(''), entry('W2')]);
  expect(logged.mock.calls).toEqual([
    ['No WIDGET_ID is configured for the vq.lib.app. Check the instance config object.'],
  ]);
  // The record without a widget still uses up SPAN_0, and W2 stands in SPAN_1.
  expect(textsOf('[id^="SPAN_"]')).toEqual(['', 'W2']);
});
