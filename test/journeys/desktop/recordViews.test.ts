/*
 * Shows a tree, a map, a template, a tree grid and an embedded page side by side and checks how
 * each draws its records. The first test runs in both text directions and also loads a branch of
 * the tree grid on demand; the second refreshes all five widgets and leaves their workspace. Both
 * call openWidgets, which sets the shared desk that the closing hook inspects for errors.
 */
import { afterEach, expect, it } from 'vitest';
import { column, widget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { htmlType } from '#server/core/transport/answer';
import { header } from '#server/core/transport/envelopes';
import { people, peopleColumns } from '#server/features/gallery/people';
import { expectNoLeftovers } from '../leftovers';
import { type Desk, openDesk } from './deskStage';

const template = '/market/offers.html';
/**
 * The second test needs the refresh tool in every widget, so all of them spread this view into
 * their own.
 */
const view = { FLD_TOOLS_LIST: 'REFRESH' };

/**
 * Names and addresses carry markup on purpose: the test expects to read the tags as text. In the
 * tree grid, record 2 is no leaf, so it can be opened and has to ask the server for its children.
 */
const widgets = [
  widget('PEOPLE', 'TREE', { view: { ...view, FLD_COLUMN_LIST: peopleColumns }, records: people }),
  widget('STORES', 'MAP', {
    view,
    records: [
      { LATITUDE: '19.0760', LONGITUDE: '72.8777', ADDRESS: '<b>Dock Road</b>' },
      { LATITUDE: '28.6139', LONGITUDE: '77.2090', ADDRESS: 'Ring Road' },
    ],
  }),
  widget('OFFERS', 'TEMPLATE', {
    view: { ...view, TEMPLATE_CONFIG: template },
    records: [{ NAME: '<b>Lamps</b>' }, { NAME: 'Chairs' }],
  }),
  widget('STOCK', 'TREEGRID', {
    view: { ...view, FLD_COLUMN_LIST: [column('NAME')] },
    records: [
      { id: '1', NAME: '<b>Lamps</b>', leaf: true },
      { id: '2', NAME: 'Garden' },
    ],
  }),
  widget('TERMS', 'IFRAME', { view: { ...view, FLD_DATA_SRC_ID: '/market/Terms of delivery' } }),
];

let desk: Desk;

/** Shows the widgets in the first of two workspaces. */
async function openWidgets(setLangDirectionRTL = false) {
  // The second workspace has an empty layout and serves only as a place to go when the first one
  // is left.
  desk = await openDesk({
    widgets,
    workspaces: [
      workspace('WS1', [layout('LAYOUT1', widgets)]),
      workspace('WS2', [layout('LAYOUT2', [])]),
    ],
    settings: { setLangDirectionRTL },
    routes: { [template]: () => ({ type: htmlType, body: '<p>{NAME}</p>' }) },
  });
}

afterEach(async () => {
  expect(desk.errors).toEqual([]);
  await desk.close();
});

it.each([false, true])(
  'trees, tree grids, maps, templates and pages show in their widgets (right to left: %s)',
  async (isRightToLeft) => {
    await openWidgets(isRightToLeft);
    const { page, frame } = desk;
    const people = await frame('PEOPLE').getByRole('treeitem').allTextContents();
    expect(people).toContain('Asha Rao_Owner');
    // The template is drawn once for each record, with NAME put in as text.
    expect(await frame('OFFERS').locator('p').allTextContents()).toEqual([
      '<b>Lamps</b>',
      'Chairs',
    ]);
    const stock = () => frame('STOCK').locator('td[data-column-id=NAME]').allTextContents();
    expect(await stock()).toEqual(['<b>Lamps</b>', 'Garden']);
    const branch = { value: { ALL_RECORDS: [{ id: '3', NAME: 'Hoses', leaf: true }] } };
    // The answer has to be in place before the first click on the branch, which sends the request
    // for node 2.
    desk.server.answer({ node: '2' }, { json: { ...header, response: branch } });
    const garden = frame('STOCK').locator('td [aria-expanded]');
    // Opens, closes and opens the branch again. Polling is needed because the children arrive or
    // vanish some time after the click.
    for (const names of [['Hoses'], [], ['Hoses']]) {
      await garden.click();
      await expect.poll(stock).toEqual(['<b>Lamps</b>', 'Garden', ...names]);
    }
    // One request for two openings means that the second one reuses the children already loaded.
    expect(desk.server.requests.filter(({ fields }) => fields.node === '2')).toHaveLength(1);
    const terms = frame('TERMS').frameLocator('iframe');
    await terms.getByText('Terms of delivery').first().waitFor();
    expect(await page.locator('.vq-mask').count()).toBe(0);
    await frame('STORES').getByRole('button', { name: 'Dock Road' }).click();
    // The address that opens from the marker must show its tags as plain text.
    expect(await frame('STORES').getByText('<b>Dock Road</b>').count()).toBe(1);
  },
);

it('widgets that are refreshed and left leave nothing behind', async () => {
  await openWidgets();
  const { page, frame } = desk;
  await expectNoLeftovers(desk, async () => {
    // Nothing waits for an answer between the refreshes, so some may still be running when the
    // workspace is left.
    for (const id of ['PEOPLE', 'STORES', 'OFFERS', 'STOCK', 'TERMS']) {
      await frame(id).locator('[data-tool=pin]').click();
      await page.getByRole('menuitem', { name: 'Refresh' }).click();
    }
    await page.getByRole('tab', { name: 'LBL_WS2' }).click();
    // Returning to the first workspace lets every round begin where the last one did.
    await desk.openTab('LBL_WS1');
  });
});
