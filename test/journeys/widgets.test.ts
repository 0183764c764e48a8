/*
 * Follows widgets through their life in a layout: numbering of slots, closing to the dock and
 * coming back, nesting, reordering, data requests and footer buttons. Each test calls open first,
 * which starts an app with two workspaces, lands in WS1 and sets the shared page that the locator
 * helpers read. The test chooses the view of W1 and the script of WS1; by default that script
 * writes 'Hello' into W1, which serves as the sign that the widget is ready.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { container, widget } from '#server/builders/widgets';
import { layout, slot as placed, workspace } from '#server/builders/workspaces';
import { type App, openApp } from './app';
import { expectNoLeftovers } from './leftovers';
import { drag } from './stage';

let app: App;
let page: Page;

const tools = { FLD_TOOLS_LIST: 'REFRESH,gear,collapse,maximize' };
const plain = (id: string) => widget(id, 'EMPTY', { view: tools });

const children = [plain('C1'), plain('C2')];
const box = container('BOX', 'TWO-COLUMN', children, { WGT_DISPLAY_NM: 'Box' });

const workspaces = [
  workspace('WS1', [
    layout('L1', [plain('W1'), placed(plain('W2'), { BLOCK_POSITION: 'RIGHT' }), plain('W3')], {
      LAYOUT_LAYOUT: 'TWO-COLUMN',
    }),
  ]),
  workspace('WS2', [layout('L2', [plain('W4'), box])]),
];

/**
 * The handler runs for the view V1 and returns a reloadData that counts its calls. The counter
 * starts at 0 again whenever the script is run anew, as after a reload of the page.
 */
const notes = `
  globalThis.reloads = 0;
  VGH.registerHandler('V1', ({ OWNER }) => {
    OWNER.appendUserContent('<p>Hello</p>');
    return { reloadData: () => { reloads += 1; } };
  });`;

/** Opens the workspace on a wide screen. Its first widget has the given view. */
async function open(view: object = {}, script = notes): Promise<void> {
  // The given view is spread last, so a test can replace the default id, name or tools of W1.
  app = await openApp(
    {
      workspaces,
      widgets: [
        widget('W1', 'EMPTY', {
          view: { VIEW_ID: 'V1', VIEW_DISPLAY_NM: 'Notes', ...tools, ...view },
        }),
        ...['W2', 'W3', 'W4'].map(plain),
        ...children,
        box,
      ],
      modules: { WSPACE_WS1: script },
    },
    { viewport: { width: 1200, height: 800 }, screen: { width: 1200, height: 800 } },
  );
  ({ page } = app);
  await app.startAtHome({}, '#WORKSPACE_ID=WS1');
}

afterEach(() => app.close());

const slot = (id: string) => page.locator(`[data-widgetid="${id}"]`);
/**
 * This searches at any depth, so for a container it also finds the parts of the widgets inside it.
 */
const part = (id: string, name: string) => slot(id).locator(`[data-item-id="${name}"]`);
const goTo = (workspaceId: string) =>
  page.evaluate((id) => {
    location.hash = `#WORKSPACE_ID=${id}`;
  }, workspaceId);

it('the slots of a layout are numbered across its columns', async () => {
  await open();
  await part('W1', 'portlet').waitFor();
  const slotsIn = (block: string) =>
    page
      .locator(`[data-block-id="${block}"] > [data-widgetid]`)
      .evaluateAll((slots) => slots.map(({ id, dataset }) => [id, dataset.widgetid]));
  // Numbers follow the order in the layout, not the column. W1, W2 and W3 get 0, 1 and 2, and as
  // W2 sits on the right, the left column holds 0 and 2.
  expect(await slotsIn('left')).toEqual([
    ['div_0', 'W1'],
    ['div_2', 'W3'],
  ]);
  expect(await slotsIn('right')).toEqual([['div_1', 'W2']]);
});

it.each([
  ['as it stands', false],
  ['while it fills the screen', true],
])('a widget closed %s comes back from the dock', async (_, isMaximized) => {
  await open();
  await slot('W1').getByText('Hello').waitFor();
  if (isMaximized) await part('W1', 'portlet_maximizeTool').click();
  // A maximized widget is shown in a modal outside its slot, so its close tool has to be looked
  // for there.
  const frame = isMaximized ? page.locator('.modal') : slot('W1');
  await frame.locator('[data-item-id="portlet_closeTool"]').click();
  // Only the portlet leaves; the slot itself stays, and the widget returns to it from the dock.
  expect(await slot('W1').locator('[data-item-id="portlet"]').count()).toBe(0);
  expect(await page.locator('.modal, .modal-backdrop').count()).toBe(0);
  const link = page.locator('#vq-dock [data-item-type="miniapp"][data-item-id="W1"]');
  expect((await link.textContent())?.trim()).toBe('Notes');

  // The text of a link can be read while it is hidden, but a click needs it visible, so the dock
  // is opened first.
  await page.locator('[data-item-id="clicker"]').click();
  await link.click();
  await slot('W1').getByText('Hello').waitFor();
  expect(await link.count()).toBe(0);
});

it('a widget shows its content, also without the code of its header', async () => {
  await open();
  await part('W1', 'portlet-title').waitFor();
  // The title was seen once before this, so its absence after the reload comes from the aborted
  // request. Playwright switches the HTTP cache off while a route is set, so the file is really
  // asked for again.
  await page.route('**/portletHeader-*.js', (route) => route.abort());
  await page.reload();
  await slot('W1').getByText('Hello').waitFor();
  expect(await part('W1', 'portlet-title').count()).toBe(0);
});

it('a closed widget stays in the dock when the user comes back to the workspace', async () => {
  await open();
  await part('W2', 'portlet_closeTool').click();
  await goTo('WS2');
  await part('W4', 'portlet').waitFor();
  const docked = page.locator('#vq-dock [data-item-type="miniapp"]');
  // The dock shows the closed widgets of the current workspace, so W2 is missing here and is back
  // in WS1.
  expect(await docked.count()).toBe(0);
  await goTo('WS1');
  await slot('W1').getByText('Hello').waitFor();
  // Reading an attribute fails when the locator matches several elements, so this also shows that
  // W2 is docked just once.
  expect(await docked.getAttribute('data-item-id')).toBe('W2');
  expect(await part('W2', 'portlet').count()).toBe(0);
});

it('a widget inside another one returns to its slot there', async () => {
  await open();
  await slot('W1').getByText('Hello').waitFor();
  await goTo('WS2');
  await part('BOX', 'portlet-title').getByText('Box').waitFor();
  // A widget in a container goes by the container's id, three dashes and its own id.
  await part('BOX---C1', 'portlet-title').getByText('C1').waitFor();
  await part('BOX---C1', 'portlet_closeTool').click();
  expect(await part('BOX---C1', 'portlet').count()).toBe(0);
  await page.locator('[data-item-id="clicker"]').click();
  await page.locator('#vq-dock').getByText('C1').click();
  await part('BOX---C1', 'portlet-title').getByText('C1').waitFor();
  // The portlet of the box and those of C1 and C2 make 3.
  await expect.poll(() => slot('BOX').locator('[data-item-id="portlet"]').count()).toBe(3);
});

it('a user puts the widgets of a layout into another order', async () => {
  // The option is set by the script of the workspace, before the test looks for the handle with
  // the move cursor.
  await open({}, `${notes} vq.env.options.widget.enableDnD = true;`);
  await slot('W1').getByText('Hello').waitFor();
  const entry = (id: string) => page.locator(`.modal [data-widget-id="${id}"]`);
  await slot('W1').locator('[style*="cursor: move"]').click();
  await drag(page, entry('W2'), entry('W1'));
  await page.click('[data-item-id="dialogWindowLBL_SAVE"]');
  // W2 was alone on the right; dropped on W1 it joins W1 and W3, which makes 3.
  expect(await page.locator('[data-block-id="left"] > [data-widgetid]').count()).toBe(3);
  await part('W1', 'portlet_refreshTool').click();
  // One click has to give one reload: 0 would mean that the move lost the handler, 2 that it was
  // bound twice.
  expect(await page.evaluate('reloads')).toBe(1);
});

it('the default date range goes with the first request, until the user clears it', async () => {
  // The range belongs to the column DAY, and its two dates go out as FILTER_DATE_VALUE_DATE and
  // FILTER_DATE_VALUE_DATE2.
  const range = { IS_DEFAULT_FILTER: 'Y', FROM_DATE: '01/01/2026', TO_DATE: '31/01/2026' };
  await open(
    {
      FLD_GLOBAL_DATE_FILTER_IND: 'Y',
      FLD_POSSIBLE_DATE_FILTERS: [{ ...range, COLUMN_ID: 'DAY' }],
      FLD_VIEW_TYPE: 'TEMPLATE',
      TEMPLATE_CONFIG: '&lt;p&gt;{{records.length}} days&lt;&bsol;p&gt;',
    },
    `VWEH.registerHandler('W1', VWEC.EXTRA_PARAMS_HDLR, () => ({ A: '1' }));`,
  );
  const data = { INPUT_ACTION: 'INIT_DATA_ACTION' };
  const dates = {
    FILTER_DATE_FIELD: 'DAY',
    FILTER_DATE_VALUE_DATE: '01/01/2026',
    FILTER_DATE_VALUE_DATE2: '31/01/2026',
  };
  expect((await app.server.next(data)).fields).toMatchObject({ A: '1', ...dates });
  // The wait for the next request is set up before the filter is cleared, so the request that the
  // clearing sets off cannot be missed.
  const cleared = app.server.next(data);
  const frame = `vq.workspace.metadata.getCurrentWorkspace().getWidgetContainer()
    .appMVRegistry.getWidget('W1').portlet`;
  await slot('W1').getByText('days').waitFor();
  await page.evaluate(`${frame}.clearDateFilter(true)`);
  const { fields } = await cleared;
  // Clearing takes away the dates alone; A still comes from the handler for extra parameters.
  expect(fields).toMatchObject({ A: '1' });
  expect(fields).not.toHaveProperty('FILTER_DATE_FIELD');
});

/**
 * 'N' sends a press to the handler of the widget, 'Y' to the system handler registered under the
 * button's id.
 */
const button = (id: string, FLD_IS_SYS_BUTTON = 'N') => ({
  FLD_BBAR_BTN_ID: id,
  FLD_BTN_DISPLAY_NM: id,
  FLD_IS_SYS_BUTTON,
  FLD_CHANNEL_ID: 'A',
});

it('buttons run the business code of the widget, or that of the system', async () => {
  await open(
    {
      FLD_BBAR_BUTTONS: {
        POSITIVE_BUTTONS: [button('OK'), button('SAVE')],
        NEGATIVE_BUTTONS: [button('NO', 'Y')],
      },
    },
    `globalThis.runs = [];
    VWEH.registerHandler('W1', 'bbuttonclick', (...given) => { runs.push(given); });
    VWSBHF.registerHandler('NO', function (view) { runs.push([this.textContent, view.widgetId]); });`,
  );
  const footer = part('W1', 'portlet-footer');
  await footer.getByText('SAVE').first().waitFor();
  // The footer holds each button twice: OK and SAVE make 4, NO makes 2. That is why the clicks
  // below pick the visible one.
  expect(await footer.locator('[system_btn_ind="N"]').count()).toBe(4);
  expect(await footer.locator('[system_btn_ind="Y"]').count()).toBe(2);
  for (const id of ['OK', 'NO']) await footer.locator(`[data-item-id="${id}"]:visible`).click();
  // The widget's handler gets the id and two objects, empty here. The system handler gets the
  // button as 'this' and the view as its argument, so it has to be a plain function and not an
  // arrow.
  expect(await page.evaluate('runs')).toEqual([
    ['OK', {}, {}],
    ['NO', 'W1'],
  ]);
});

it('nothing piles up when a widget is closed and opened again', async () => {
  await open({}, `${notes} vq.setLogEnable(false);`);
  // The round starts and ends with W1 open in its slot, so it can be repeated. Closing from the
  // maximized state brings the modal into the check as well.
  const closeAndOpen = async () => {
    await slot('W1').getByText('Hello').waitFor();
    await part('W1', 'portlet_maximizeTool').click();
    await page.locator('.modal [data-item-id="portlet_closeTool"]').click();
    await page.locator('[data-item-id="clicker"]').click();
    await page.locator('#vq-dock [data-item-id="W1"]').click();
    await slot('W1').getByText('Hello').waitFor();
  };
  await expectNoLeftovers(app, closeAndOpen);
});
