/*
 * Checks charts, hierarchies and an explorer on a screen of phone size. `open` starts the program
 * for each test, keeps it in the shared `app` for `afterEach`, and hands back a map of request
 * counts that goes on growing while the test runs. The chart tests read this map, while the
 * hierarchy test replaces the sample's workspaces and widgets with its own and collects events in
 * a global array of the page.
 */
import { afterEach, expect, it } from 'vitest';
import { column, recordMenu, widget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import type { SampleServerOptions } from '#server/sampleServer';
import { type App, openApp } from '../app';

let app: App;
afterEach(() => app.close());

const phone = { width: 360, height: 780 };

/** Opens a workspace, and returns the number of requests for records that each widget has sent. */
async function open(user: string, workspaceId: string, options?: SampleServerOptions) {
  app = await openApp(options, { hasTouch: true, viewport: phone, screen: phone });
  const requests = new Map<string, number>();
  // The listener must be there before `startAtHome`, or the requests of the first load would be
  // missing from the counts.
  app.page.on('request', (request) => {
    const fields = new URLSearchParams(request.postData() ?? '');
    // A request without a body gives empty fields and is left out here, as are requests with
    // another action.
    if (fields.get('INPUT_ACTION') !== 'INIT_DATA_ACTION') return;
    const id = fields.get('WIDGET_ID') ?? '';
    requests.set(id, (requests.get(id) ?? 0) + 1);
  });
  await app.startAtHome({}, `#WORKSPACE_ID=${workspaceId}`, user);
  return requests;
}

it('a chart that the server defines becomes another one without a request, and its bars tell more', async () => {
  const requests = await open('touch1', 'PAYMENT');
  const chart = app.page.locator('#PAYMENTS_CHART_APP');
  await chart.locator('#HBAR').tap();
  await chart.locator('#HBAR > [aria-pressed="true"]').waitFor();
  const bar = chart.locator('path[fill="#14508c"]').nth(1);
  const { width = 0, height = 0 } = (await bar.boundingBox()) ?? {};
  // A horizontal bar is wider than it is high, so this tells the new chart type from upright
  // columns. A bar without a box gives 0 for both and fails.
  expect(width).toBeGreaterThan(height);
  await bar.tap();
  await app.page.getByText(/^\w{3} \d{4}: ₹ [\d,]+\.00 are due\.$/).waitFor();
  // The count is still that of the first load, so neither the change of type nor the tap on a bar
  // has asked for records again.
  expect(requests.get('PAYMENTS_CHART_APP')).toBe(1);
});

it('the sales charts of all layouts come with one request each', async () => {
  const requests = await open('touch1', 'REPORTS_WS');
  const charts = app.page.locator('.vq-chart svg');
  await expect.poll(() => charts.count()).toBe(6);
  // A repeated request could still follow after the sixth chart is drawn, so the counts are
  // compared once the program is at rest.
  await app.atRest();
  // The comparison covers both numbers: six widgets have asked, and none of them twice.
  expect([...requests.values()]).toEqual(Array(6).fill(1));
});

/**
 * `ABOVE` is empty even for a nested branch: in the tree the place of a node comes from
 * `children`, whereas the records of `ORG_APP` are flat and name their parent in `ABOVE`.
 */
const branch = (id: string, children: object[] = []) => ({
  id,
  data: { NAME: 'Branch', ABOVE: '' },
  children,
});

const names = {
  FLD_COLUMN_LIST: [column('NAME', 'string', { FLD_PARENT_COLUMN_ID: 'ABOVE' })],
  FLD_CONTEXT_ACTION_IND: 'Y',
  TEMPLATE_ID: 'NONE',
};

/**
 * The child `o2` stands before its parent `o1` on purpose, since the test checks that this order
 * does no harm.
 */
const hierarchies = [
  widget('TREE_APP', 'TREE', {
    view: names,
    menu: recordMenu(['CLOSE_BRANCH']),
    records: [{ ...branch('b1', [branch('b2')]) }],
  }),
  widget('ORG_APP', 'ORG', {
    view: names,
    records: [
      { id: 'o2', data: { NAME: 'Store', ABOVE: 'o1' } },
      { id: 'o1', data: { NAME: 'Head', ABOVE: '' } },
    ],
    additionalData: {
      JSON_DATA: { JSON_STRING: JSON.stringify([{ title: 'NAME', isSearchable: 'Y' }]) },
    },
  }),
];

/**
 * This text runs in the page as the module of the workspace, so it can't use anything from the
 * test. What the handlers add to `heard` is read back by the test with `evaluate`.
 */
const script = `
  globalThis.heard = [];
  for (const event of [VWEC.NODE_CLICK, VWEC.NODE_CONTEXT_CLICK]) {
    VWEH.registerHandler('TREE_APP', event, (text, view, node) => heard.push(event + ' ' + node.id));
  }
  VMHR.registerHandler('CLOSE_BRANCH', ({ record }) => heard.push('menu ' + record.data.id));`;

it('taps, presses and menus of a tree are about the node itself, and a child may come before its parent', async () => {
  await open('touch1', 'WS1', {
    workspaces: [workspace('WS1', [layout('L1', hierarchies)])],
    widgets: hierarchies,
    modules: { WSPACE_WS1: script },
  });
  const { page } = app;
  // `b2` is the nested node. Handlers that were given its parent would report `b1` instead.
  const node = page.locator('[menu-id="b2"]');
  await node.tap();
  await node.click({ button: 'right' });
  await page.getByText('CLOSE_BRANCH').tap();
  // The array holds the three events in the order of the gestures, so an event that comes twice or
  // for another node fails too.
  await expect
    .poll(() => page.evaluate('heard'))
    .toEqual(['nodeClick b2', 'nodecontextclick b2', 'menu b2']);

  const chart = page.locator('#ORG_APP');
  const buttons = ['Head', 'Store'].map((name) => chart.getByRole('button', { name }).first());
  const [head, store] = await Promise.all(buttons.map((button) => button.boundingBox()));
  // The root must be drawn above its child. If the box of Head is missing, the comparison is with
  // infinity and fails, rather than passing by accident.
  expect(store?.y).toBeGreaterThan(head?.y ?? Number.POSITIVE_INFINITY);
  await chart.getByRole('button', { name: 'Filter' }).waitFor();
});

it('on the phone an explorer has one column, and three on a wide screen', async () => {
  await open('seller1', 'WIDGETS_WS');
  const { page } = app;
  const ids = ['LOW_STOCK_APP', 'IN_STOCK_APP', 'ON_ORDER_APP', 'SOLD_OUT_APP'];
  /** Returns for each widget the column in which it is. */
  const columns = async () => {
    const lefts = await Promise.all(
      ids.map(async (id) => {
        const widget = page.locator(`[data-widgetid="EXPLORER_EXAMPLE_APP---${id}"]`);
        // Rounding lets boxes that differ by a fraction of a pixel count as the same column. A
        // widget without a box gets -1, which becomes an edge of its own.
        return Math.round((await widget.boundingBox())?.x ?? -1);
      }),
    );
    // The distinct left edges, sorted as numbers, give the column numbers: lefts of 10, 430, 850
    // and 10 have the edges 10, 430 and 850, and become 0, 1, 2, 0. Without the comparison
    // function, 1000 would come before 430.
    const edges = [...new Set(lefts)].sort((one, other) => one - other);
    return lefts.map((left) => edges.indexOf(left));
  };
  // Widgets that are not drawn yet would all give -1 and so look like one column, hence the wait
  // for a text of the explorer.
  await page.getByText('Sold out').waitFor();
  await expect.poll(columns).toEqual([0, 0, 0, 0]);
  await page.setViewportSize({ width: 1280, height: 780 });
  // The fourth widget wraps to the first column of the next row.
  await expect.poll(columns).toEqual([0, 1, 2, 0]);
});
