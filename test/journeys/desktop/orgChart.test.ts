/*
 * Places two organisation charts with equal records on one workspace and checks that each acts for
 * itself. The function openCharts starts the desk and returns, for each chart, its frame and the
 * nodes inside it, so that a step in one can be compared with the state of the other. The tests
 * cover clicks, search, a refresh that fails or comes back empty, and the chart in its own window.
 */
import type { Locator } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { widget } from '#server/builders/widgets';
import { layout, slot, workspace } from '#server/builders/workspaces';
import { header } from '#server/core/transport/envelopes';
import { expectNoLeftovers } from '../leftovers';
import { type Desk, openDesk } from './deskStage';

/**
 * Builds a node with the nodes below it, so calls can be nested to any depth.
 */
const staff = (NAME: string, children: object[] = []) => ({ text: { NAME }, children });

/**
 * The markup in the last name has to appear literally: the text of the node is compared with its
 * tags included.
 */
const records = [staff('Head', [staff('North'), staff('South <b>1</b>')])];

/** Builds the chart of a region, with a search by name. */
const chart = (id: string) =>
  widget(id, 'ORG', {
    records,
    view: {
      FLD_TOOLS_LIST: 'REFRESH,maximize',
      FLD_COLUMN_LIST: [
        { FLD_COLUMN_ID: 'NAME', FLD_VISIBLE_IND: 'Y', FLD_FILTER_ENABLE_IND: 'Y' },
      ],
    },
  });

interface Chart {
  frame: Locator;
  nodes: Locator;
}

let desk: Desk;
afterEach(() => desk.close());

/** Opens both charts. Business code records the clicks in the first one. */
async function openCharts() {
  const widgets = [chart('O1'), chart('O2')];
  desk = await openDesk({
    widgets,
    workspaces: [
      workspace('WS1', [
        layout(
          'LAYOUT1',
          widgets.map((one) => slot(one)),
        ),
      ]),
    ],
    modules: {
      WSPACE_WS1: `VWEH.registerHandler('O1', 'nodeClick', (data) => { globalThis.clicked = data; });`,
    },
  });
  // Nodes are looked up inside their frame, because both charts contain the same names.
  return widgets.map(({ id }) => {
    const frame = desk.frame(id);
    return { frame, nodes: frame.locator('.node') };
  }) as [Chart, Chart];
}

it('two org charts on one workspace are searched and refreshed apart', async () => {
  const [one, other] = await openCharts();
  const { page, server, atRest } = desk;
  expect(await one.nodes.allTextContents()).toEqual(['Head', 'North', 'South <b>1</b>']);
  await one.nodes.getByText('North').click();
  // The handler receives the fields of the node, without its children.
  expect(await page.evaluate('clicked')).toEqual({ NAME: 'North' });

  // The text fits North and South but not Head, hence the first of two hits.
  await one.frame.getByLabel('Search').fill('th');
  await one.frame.getByRole('button', { name: 'Go', exact: true }).click();
  await one.frame.getByText('1 of 2').waitFor();
  expect(await other.frame.locator('.focusednode').count()).toBe(0);

  expect(desk.errors).toEqual([]);

  const request = { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: 'O1' };
  const refresh = async () => {
    await one.frame.locator('[data-tool=pin]').click();
    await page.getByRole('menuitem', { name: 'Refresh' }).click();
    await atRest();
  };
  // The error applies to one request of the first chart, so the refresh after it gets the next
  // answer.
  server.answer(request, { status: 500, times: 1 });
  await refresh();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  // A failed refresh keeps the three nodes that were there.
  expect([await page.getByRole('dialog').count(), await one.nodes.count()]).toEqual([0, 3]);

  server.answer(request, { json: { ...header, response: { value: { ALL_RECORDS: [] } } } });
  await refresh();
  // An empty answer, unlike a failed one, clears the chart, and the other chart keeps its three
  // nodes.
  expect([await one.nodes.count(), await other.nodes.count()]).toEqual([0, 3]);
  expect(await one.frame.locator('.vq-view-text').textContent()).toBe('No records found');
});

it('an org chart in a window of its own leaves nothing behind', async () => {
  const [{ frame }] = await openCharts();
  const dialog = desk.page.getByRole('dialog');
  await expectNoLeftovers(desk, async () => {
    await frame.locator('[data-tool=maximize]').click();
    await dialog.getByText('North').click();
    await dialog.getByRole('button', { name: 'Close' }).click();
    // The window may take a moment to go, and the check for leftovers should start after that.
    await expect.poll(() => dialog.count()).toBe(0);
  });
  expect(desk.errors).toEqual([]);
});
