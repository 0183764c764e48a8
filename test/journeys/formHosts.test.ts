/*
 * Checks the places where a form can appear: as a widget, in a top bar, in a window, in a
 * container, and in place of another widget. Most tests call openWith, which builds a small
 * marketplace around one widget and starts in WS1 with the test's own business code; the last one
 * uses the sample marketplace. The tests then act as the user or call the page's vq functions, and
 * read the server's recorded requests through sent. The variables app and page are shared, so the
 * helpers work only after a test has opened the app.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { action, form, formContainer, item } from '#server/builders/forms';
import { formWidget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { parcelList } from '#server/features/gallery/parcels';
import { type App, openApp } from './app';

let app: App;
let page: Page;
afterEach(() => app.close());

/**
 * Fourteen lines make the form taller than the screen, so its first input can be scrolled out of
 * view.
 */
const lines = Array.from({ length: 14 }, (_, index) => item(`LINE_${index + 1}`, 'TEXT'));
const note = form('NOTE_FORM', [item('CITY', 'TEXT'), ...lines], { sync: 'never' });
const search = form('SEARCH_FORM', [item('WORD', 'TEXT')], { sync: 'never' });
const noteContainer = formContainer('NOTE_CONT', note, {
  EXPORT_IND: 'Y',
  ACTIONS: [action('SEND')],
});

const range = (FROM_DATE: string, TO_DATE: string, fields = {}) => ({
  COLUMN_ID: 'DUE',
  FROM_DATE,
  TO_DATE,
  ...fields,
});

/**
 * The kinds share the id W1, so scripts, launches and selectors can name the widget without
 * knowing its kind. A test opens just one of them.
 */
const widgets = {
  form: formWidget('W1', note),
  list: parcelList('W1', 'PAGING', {
    view: {
      FLD_CONTEXT_ACTION_IND: 'Y',
      FLD_TBAR_BUTTONS: { TBAR_CONFIG: [{ FORM_ID: search.id }] },
    },
    menu: [{ child_nodes: [{ menu_id: 'SHOW', display_key_nm: 'SHOW', view_id: 'W1' }] }],
  }),
  maximizable: parcelList('W1', 'PAGING', { view: { FLD_TOOLS_LIST: 'maximize' } }),
  filtered: parcelList('W1', 'PAGING', {
    view: {
      FLD_GLOBAL_DATE_FILTER_IND: 'Y',
      FLD_POSSIBLE_DATE_FILTERS: [
        range('01/06/2026', '30/06/2026', { DISPLAY_NM: 'June', IS_DEFAULT_FILTER: 'Y' }),
        range('-1', '-1'),
      ],
    },
  }),
};

/** Opens a workspace with one widget. This business code is the workspace's script. */
async function openWith(kind: keyof typeof widgets, code = '', prepare?: () => void) {
  const shown = widgets[kind];
  // Both workspaces show the same widget, but only WS1 runs the given code. WS2 is there as a
  // target for launches from elsewhere.
  app = await openApp(
    {
      forms: [note, search],
      formContainers: [noteContainer],
      widgets: [shown],
      workspaces: ['1', '2'].map((number) =>
        workspace(`WS${number}`, [layout(`L${number}`, [shown])]),
      ),
      modules: { WSPACE_WS1: code, WSPACE_WS2: '' },
    },
    { hasTouch: true },
  );
  ({ page } = app);
  // The server exists by now, but the page has not asked it for anything. A hold that is set here
  // therefore catches even the first request.
  prepare?.();
  await app.startAtHome({}, '#WORKSPACE_ID=WS1');
}

const sent = (name: string) =>
  app.server.requests.map(({ fields }) => fields).filter((one) => one.INPUT_ACTION === name);
/**
 * The argument is serialized on its way into the page, so a launch with a callback cannot go
 * through here and has to be evaluated as a string.
 */
const launch = (what: object) => page.evaluate((given) => vq.launch?.(given), what);
const button = (name: string) => page.getByRole('button', { name, exact: true }).last();
const input = (itemId: string) => page.locator(`input[name="${itemId}"]`).last();
const rows = () => page.locator('[data-grid-records]');

it("a form widget asks with business code's fields, raises its events once and exports a PDF", async () => {
  const code = `
    globalThis.heard = [];
    VWEH.registerHandler('W1', 'extraParamsHandler', () => ({ orderNo: '7' }));
    for (const name of ['formbeforeinitialize', 'forminitialized', 'widgetrendered']) {
      VWEH.registerHandler('W1', name, () => { heard.push(name); });
    }`;
  // This does nothing until prepare puts the real release in its place, which happens before
  // openWith returns.
  let release = () => {};
  await openWith('form', code, () => {
    release = app.server.hold({ INPUT_ACTION: 'INIT_FORM_HEADER_ACTION' });
  });
  const exportData = (type: string, receiversMailId?: string) =>
    page.evaluate(
      `vq.widgets.getWidget('W1').exportData('${type}', ${JSON.stringify({ receiversMailId })})`,
    );
  await expect.poll(() => sent('INIT_FORM_HEADER_ACTION')).toMatchObject([{ orderNo: '7' }]);
  // The form's first answer is still held back, so this export comes too early. It must send
  // nothing: after the next export the count is 1, not 2.
  await exportData('EXCEL');
  release();
  await input('CITY').waitFor();
  // Sorting makes the order of the events irrelevant, while an event raised twice would still
  // appear twice.
  expect(await page.evaluate('heard.sort()')).toEqual([
    'formbeforeinitialize',
    'forminitialized',
    'widgetrendered',
  ]);

  await exportData('CSV', 'asha@example.com');
  await expect.poll(() => sent('EXPORT_FORM_ACTION').length).toBe(1);
  await exportData('EXCEL');
  // Both CSV and EXCEL must arrive as FORMPDF. Without a receiver, JSON.stringify leaves the
  // property out, so SEND_TO is undefined in the second request.
  await expect
    .poll(() =>
      sent('EXPORT_FORM_ACTION').map(({ EXPORT_FORMAT, SEND_TO }) => [EXPORT_FORMAT, SEND_TO]),
    )
    .toEqual([
      ['FORMPDF', 'asha@example.com'],
      ['FORMPDF', undefined],
    ]);
  expect(app.errors).toEqual([]);
});

it("a form stands in a top bar, and a row's menu shows the record with its buttons in reach", async () => {
  await openWith(
    'list',
    `VMHR.registerHandler('SHOW', ({ record }) =>
      WUXCONTEXTMENU.formHandlerExecutor('SHOW', 'NOTE_CONT', 'NOTE_FORM', record.data));`,
  );
  await page.locator('[data-item-id="portlet_moreTool"]').tap();
  await page.locator('[data-item-id="portlet_editTool"]').tap();
  await page.locator('[data-item-id="portlet-tbar"] input[name="WORD"]').waitFor();
  await rows().nth(1).locator('[data-icon-action=context]').tap();
  await page.locator('[data-context-id="SHOW"]').tap();
  await expect.poll(() => input('CITY').inputValue()).toBe('Agra');

  await app.atRest();
  const boxes = () =>
    Promise.all([button('Close'), page.locator('.modal h2')].map((one) => one.boundingBox()));
  // The places of the button and the title are measured before the scrolling and compared
  // afterwards. CITY ends above the screen with a negative y, while these two must not have moved,
  // so only the form's content scrolls.
  const [closeButton, title] = await boxes();
  expect((closeButton?.y ?? 0) + (closeButton?.height ?? 0)).toBeLessThanOrEqual(780);
  await input('LINE_14').scrollIntoViewIfNeeded();
  expect((await input('CITY').boundingBox())?.y).toBeLessThan(0);
  expect(await boxes()).toEqual([closeButton, title]);
  expect(app.errors).toEqual([]);
});

it('a launch opens a form in a plain window, in a container and in place of a widget', async () => {
  await openWith('list');
  await rows().first().waitFor();
  await launch({ formId: search.id, modalId: 'M1' });
  await page.locator('[data-modal-id="M1"] input[name="WORD"]').waitFor();

  // The callback counts the windows at the moment it is called. The result 1 shows that M1 was
  // already gone by then and that the two windows never stood together at that point.
  await page.evaluate(`vq.launch({
    formId: 'NOTE_FORM', containerId: 'NOTE_CONT', closePrevModal: true,
    callback() { globalThis.shown = document.querySelectorAll('.modal').length; },
  })`);
  await page.locator('.modal input[name="CITY"]').waitFor();
  expect(await page.evaluate('globalThis.shown')).toBe(1);
  await page.locator('[data-item-id="Close"]').tap();
  expect(await page.locator('.modal').count()).toBe(0);

  // The launch starts in WS1 but names a widget of WS2, so the page has to change the workspace
  // first. There the container hides the list, and closing it brings the list back and removes the
  // form.
  const target = { workspaceId: 'WS2', layoutId: 'L2', widgetId: 'W1', renderType: 'APP' };
  await launch({ formId: note.id, containerId: 'NOTE_CONT', ...target });
  await page.locator('[data-widgetid="W1"] input[name="CITY"]').waitFor();
  expect(await rows().first().isVisible()).toBe(false);
  await button('Close').tap();
  await rows().first().waitFor();
  expect(await input('CITY').count()).toBe(0);
  expect(app.errors).toEqual([]);
});

it('a container replaces a maximized widget until it closes', async () => {
  await openWith('maximizable');
  await rows().first().waitFor();
  // A dispatched event reaches the tool without the checks for visibility and position that a tap
  // makes.
  await page.locator('[data-item-id="portlet_maximizeTool"]').dispatchEvent('click');
  await page.locator('.modal [data-grid-records]').first().waitFor();
  await launch({ formId: note.id, containerId: 'NOTE_CONT', appWidget: 'W1' });
  await page.locator('.modal input[name="CITY"]').fill('Pune');
  expect(await rows().first().isVisible()).toBe(false);
  await button('Close').tap();
  await page.locator('.modal [data-grid-records]').first().waitFor();
  // Closing must also take the container out of the page's own list, not just off the screen.
  expect(await page.evaluate('WUXFORMCONTAINER.formContList.length')).toBe(0);
  expect(app.errors).toEqual([]);
});

it('a launched form is destroyed when its container cannot be loaded', async () => {
  // The listener keeps the form in a global variable, since a form whose container fails to load
  // leaves nothing on the page to look for. The poll reads undefined until the listener has run.
  await openWith(
    'list',
    `VFLR.registerListener('NOTE_FORM', function ({ fm }) { globalThis.launched = fm; });`,
  );
  await rows().first().waitFor();
  await launch({ formId: note.id, containerId: 'UNKNOWN_CONT' });
  await expect.poll(() => page.evaluate('globalThis.launched?.hasEnded')).toBe(true);
});

it("the e-mail window's two choices exclude each other", async () => {
  await openWith('list');
  await rows().first().waitFor();
  await launch({ formId: note.id, containerId: 'NOTE_CONT' });
  await button('Send by e-mail').tap();
  const [own, other, address] = [
    input('DEFAULT_ID_IND'),
    input('ALTERNATE_ID_IND'),
    input('ALTERNATE_ID_TEXT'),
  ];
  const state = () => Promise.all([own.isChecked(), other.isChecked(), address.isEditable()]);
  // At first the user's own address is chosen, and the field for another one is locked.
  await expect.poll(state).toEqual([true, false, false]);
  await other.tap();
  expect(await state()).toEqual([false, true, true]);
  await address.fill('asha@example.com');
  await own.tap();
  expect(await state()).toEqual([true, false, false]);
  // Going back to the own address also empties the field, so a later choice starts without the old
  // text.
  expect(await address.inputValue()).toBe('');

  await other.tap();
  await address.fill('ravi@example.com');
  await button('Send').tap();
  await expect
    .poll(() => sent('EXPORT_FORM_ACTION'))
    .toMatchObject([{ SEND_TO: 'ravi@example.com' }]);
});

it('a date filter sends its default range, then no range, then the days that the user types', async () => {
  await openWith('filtered');
  // Returns the days of the latest data request in the order of its fields, for example 01/06/2026
  // and 30/06/2026. Before the first request it gives "none yet", because an empty list means that
  // a request was sent without a range.
  const lastRange = () =>
    Object.entries(sent('INIT_DATA_ACTION').at(-1) ?? { FILTER_DATE_VALUE_DATE: 'none yet' })
      .filter(([name]) => /^FILTER_DATE_VALUE_DATE/.test(name))
      .map(([, day]) => day);
  const apply = () => page.locator('[data-item-id="FILTER_BUTTON"] button').tap();
  await expect.poll(lastRange).toEqual(['01/06/2026', '30/06/2026']);

  // This option comes from the range with -1 on both sides. It stands for no limit, so the request
  // must carry no date field at all, rather than -1 as a day.
  await page.locator('select[name="FILTER_COMBO"]').selectOption('-1|-1|1');
  await apply();
  await expect.poll(lastRange).toEqual([]);
  expect(Object.keys(sent('INIT_DATA_ACTION').at(-1) ?? {}).join()).not.toContain('FILTER_DATE_');

  await input('FILTER_RADIO2').tap();
  await input('FILTER_FROMDATE').fill('02/06/2026');
  await input('FILTER_TODATE').fill('09/06/2026');
  await input('FILTER_TODATE').blur();
  await apply();
  await expect.poll(lastRange).toEqual(['02/06/2026', '09/06/2026']);
  // A filter that is too wide for the screen would stretch the document beyond 360 pixels.
  expect(await page.evaluate('document.documentElement.scrollWidth')).toBe(360);
  expect(app.errors).toEqual([]);
});

it("the sample's apps, preferences and demonstration form open their forms", async () => {
  app = await openApp({}, { hasTouch: true });
  ({ page } = app);
  await app.startAtHome({}, '#WORKSPACE_ID=FORMS_WS');
  await page.getByRole('tab', { name: 'Phone' }).tap();
  await button('Write to local storage').tap();
  await page.locator('dialog', { hasText: 'Varnel' }).getByRole('button').tap();

  const openApplication = (record: object) =>
    `vq.AppContainerUtil.appClickHandler(${JSON.stringify(record)})`;
  // Each entry is code for the page and opens a form in a window in its own way. The window is
  // closed and counted before the next one opens, so one that stays behind is noticed at the entry
  // that caused it.
  for (const opening of [
    openApplication({
      APP_TYPE: 'FORM',
      WIDGET_ID: 'PICKUP_FORM',
      FORM_CONTAINER_ID: 'PICKUP_CONT',
    }),
    openApplication({ APP_TYPE: 'MODELER', WIDGET_ID: 'PRICE_CHANGE' }),
    'vq.showPreferences()',
  ]) {
    await page.evaluate(opening);
    await page.locator('[data-item-id="formCont_body"] input:visible').first().waitFor();
    await page.locator('.modal [data-dismiss]').tap();
    expect(await page.locator('.modal').count()).toBe(0);
  }
  expect(app.errors).toEqual([]);
});
