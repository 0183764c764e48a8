/*
 * Opens a workspace with a template and a calendar, and checks what business code gets to hear
 * from them. The handlers run in the page and push to one global list, which the tests read back.
 * Every test gets a fresh app, so the list starts empty.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { widget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { type App, openApp } from './app';

const day = (DATE: string, TEXT: string) => ({ DATE, EVENTS: [{ TEXT, COLOR: 'green' }] });
/**
 * The records write the day first: this is 5 January, which the calendar's cell names
 * "01/05/2026", month first.
 */
const january = day('05/01/2026', 'Lamps leave');
const february = day('07/02/2026', 'Chairs arrive');

const TEMPLATE_CONFIG = '{{#each records}}<p>{{NAME}}</p>{{/each}}';
const widgets = [
  widget('W8', 'TEMPLATE', {
    view: { VIEW_ID: 'V8', TEMPLATE_CONFIG },
    records: [{ NAME: 'Asha' }, { NAME: 'B' }],
  }),
  widget('W9', 'CALENDAR', { view: { VIEW_ID: 'V9' }, records: [january, february] }),
];
const workspaces = [workspace('WS1', [layout('L1', widgets)])];

/** The workspace's business code. */
const handlers = `
  globalThis.heard = [];
  for (const event of ['afterDataLoad', 'beforeload', 'aftertemplateload', 'widgetrendered']) {
    VWEH.registerHandler('W8', event, () => heard.push(event));
  }
  VWEH.registerHandler('W8', 'extraParamsHandler', (request) => { request.orderNo = '7'; });
  VWEH.registerHandler('W9', 'cellclick', (...given) => heard.push(given));
`;

let app: App;
let page: Page;

beforeEach(async () => {
  app = await openApp({ widgets, workspaces, modules: { WSPACE_WS1: handlers } });
  ({ page } = app);
  // Set before the start, so that the calendar opens on January 2026, where the clicked day lies.
  await page.clock.setFixedTime(new Date('2026-01-10T12:00:00'));
  await app.startAtHome({}, '#WORKSPACE_ID=WS1');
});
afterEach(() => app.close());

const heard = () => page.evaluate('heard');

it('a screen is drawn from its template, and again when business code refreshes it', async () => {
  await page.locator('[data-widgetid="W8"]').getByText('Asha').waitFor();
  const drawing = ['afterDataLoad', 'beforeload', 'aftertemplateload'];
  const first = [...drawing, 'widgetrendered'];
  expect(await heard()).toEqual(first);
  // The wait begins before the refresh, or a quick request could be over before anyone looked for
  // it.
  const sent = page.waitForRequest((request) => request.postData()?.includes('V8') ?? false);
  await page.evaluate(() => vq.widgets.getWidget('W8')?.refresh());
  expect((await sent).postData()).toContain('orderNo=7');
  // A refresh repeats the three drawing events but not "widgetrendered", so the list grows from
  // four entries to seven.
  await expect.poll(heard).toEqual([...first, ...drawing]);
});

it('a calendar tells the records of a day', async () => {
  await page.locator('[data-day="01/05/2026"]').click();
  const [first, second] = [january, february].map((record) => expect.objectContaining(record));
  const told = (await heard()) as unknown[];
  // W8's handlers push plain strings and W9's push their arguments as an array, so the filter
  // keeps the calendar's calls. The handler gets the records of the day first and then all of
  // them.
  expect(told.filter(Array.isArray)).toEqual([['DATE', [first], [first, second]]]);
});
