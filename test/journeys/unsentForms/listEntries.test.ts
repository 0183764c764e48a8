/*
 * Drives lists whose rows hold text fields in a browser and checks when typed text may be lost.
 * `openList` puts the list L1 into one workspace and a second list into another, opens the app as
 * the given user and ends with L1 on the screen. The tables of steps name the ways in which a user
 * at a phone, a desk or a touch screen can make the rows go. The tests type into a row, take such
 * steps and then refuse or confirm the question. A field that is empty again is their sign that
 * the rows were drawn anew.
 */
import type { BrowserContextOptions, Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { button, column, inlineTemplate } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { parcelList } from '#server/features/gallery/parcels';
import { openApp } from '../app';
import { desk } from '../marketStage';
import { swipe } from '../stage';
import { press, pressPhonesKey, type Step } from './openForms';

/**
 * The template gives the field no value, so it is empty whenever a row is drawn. Text in it exists
 * in the page alone and cannot come back from the server after a reload.
 */
const note = column('NOTE', 'string', {
  FLD_SORTABLE_IND: 'N',
  FLD_COL_TEMPLATE: inlineTemplate('<input class="note"><button class="keep">Keep</button>'),
});

/** Touch screens leave the paging and the filter to business code. */
const codeFor = (paging: string) => `
  VWEH.registerHandler('L1', VWEC.VQAPPBEFOREINITIALIZE, function () { this.paginationType = '${paging}'; });
  VWEH.registerHandler('L1', VWEC.AFTER_DATA_LOAD, () => vq.widgets.getWidget('L1').createColumnFilter?.());
  addEventListener('click', ({ target }) => {
    if (target.matches('.keep')) vq.ajax({ params: { INPUT_ACTION: 'KEEP' }, isChange: true });
  });
`;

/** The phone is wide enough for a table. */
const contexts: Record<string, BrowserContextOptions> = {
  seller1: { viewport: { width: 700, height: 800 } },
  desk1: desk,
  touch1: { hasTouch: true },
};

/** Stands above the list. */
const dateFilter = {
  FLD_GLOBAL_DATE_FILTER_IND: 'Y',
  FLD_POSSIBLE_DATE_FILTERS: [
    { IS_DEFAULT_FILTER: 'Y', COLUMN_ID: 'DUE', FROM_DATE: '01/01/2026', TO_DATE: '31/12/2026' },
  ],
};

/** A list in groups has its records below those of this column. */
const grouped = {
  FLD_GROUPABLE_IND: 'Y',
  FLD_GROUPED_IND: 'Y',
  FLD_POS_IN_GROUP: '1',
  FLD_REL_POS_IN_GROUP: 'BEFORE_AMT',
};

/** Opens a list whose rows have fields, and a second workspace beside it. */
async function openList(user: string, viewType: string, paging = 'byNumber') {
  // Paging by number brings the date filter along. For another kind of paging the spread gets
  // `false`, which adds no properties.
  const list = parcelList('L1', viewType, {
    view: {
      FLD_TOOLS_LIST: 'refresh,gear',
      FLD_RECORDS_PER_PAGE: '10',
      FLD_COLUMN_LIST: [
        column('CITY', 'string', viewType === 'ADVGROUP' ? grouped : {}),
        note,
        column('AMT', 'float'),
      ],
      FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button('SAVE')] },
      ...(paging === 'byNumber' && dateFilter),
      FLD_EQCCY_EXIST_IND: 'Y',
    },
  });
  // The desk's step to another workspace needs a place to go, which this list fills.
  const other = parcelList('L2', viewType);
  const workspaces = [list, other].map((widget, index) =>
    workspace(`WS${index + 1}`, [layout(`LAYOUT${index + 1}`, [widget])]),
  );
  // The script belongs to the module of WS1, the workspace that holds L1, since its handlers name
  // that list.
  const app = await openApp(
    { widgets: [list, other], workspaces, modules: { WSPACE_WS1: codeFor(paging) } },
    contexts[user],
  );
  // Registered before the first navigation, so the app is also closed when one of the waits below
  // fails.
  onTestFinished(() => app.close());
  // The app starts at WS2 and moves to WS1 afterwards, so the list is reached by a step inside the
  // app and not by the first load.
  await app.startAtHome({}, '#WORKSPACE_ID=WS2', user);
  await app.atRest();
  if (user === 'desk1') await press('[role=tab]', 'WS1')(app.page);
  else await app.page.evaluate(() => vq.HashManager?.setHash({ WORKSPACE_ID: 'WS1' }));
  // The records of a group are out of reach until it is expanded. Without this click, the wait for
  // a note field below would run into its timeout.
  if (viewType === 'ADVGROUP') await press('td [aria-label=Expand]')(app.page);
  await app.page.locator('.note').first().waitFor();
  await app.atRest();
  return app;
}

/**
 * Waits for each step before it starts the next one, because a later selector often matches only
 * what an earlier click has opened.
 */
const inTurn =
  (...steps: Step[]): Step =>
  async (page) => {
    for (const step of steps) await step(page);
  };

/**
 * `fill` replaces the whole value of the first match, so a step can be repeated without adding to
 * what it typed before.
 */
const type =
  (selector: string, text: string): Step =>
  (page) =>
    page.locator(selector).first().fill(text);

/**
 * Only the first key is sure to reach the selected element. The keys go to the page, so each later
 * one lands wherever the focus has moved by then, for example in a menu that Alt+ArrowDown has
 * opened.
 */
const keys =
  (selector: string, ...pressed: string[]): Step =>
  async (page: Page) => {
    await page.locator(selector).first().focus();
    for (const key of pressed) await page.keyboard.press(key);
  };

const sorter = '[data-action="column-sorter"]';

/**
 * The names show up in the message of a failed check. The first entry has a second role: the test
 * also runs it on empty fields and later confirms it, so it must be a step that redraws the rows.
 * Where a selector ends in `:visible`, it keeps `first()` from choosing a hidden match.
 */
const ofPhone = {
  'the order': press(sorter),
  'the order by a key': keys(sorter, 'Enter'),
  'a refresh': inTurn(
    press('[data-item-id="portlet_moreTool"]'),
    press('[data-item-id="portlet_refreshTool"]:visible'),
  ),
  'a filter': inTurn(
    press('.dropdown-toggle.flaticon-filter'),
    press('[data-icn-action=filter] > [data-colid=CITY]'),
    type('[data-filter-form] input', 'Agra'),
    press('[data-filter-form] [data-action=submit]'),
  ),
  'a range of days': press('[name=FILTER_BUTTON]'),
  'the usual days': press('[name=FILTER_BUTTON_RESET]'),
  'the back key': pressPhonesKey,
};

/**
 * The filter is reached by keys alone, so its sequence depends on the order of the menu entries:
 * ArrowUp has to land on the last one.
 */
const ofDesk = {
  'the order': press('th', 'City'),
  'the order by a key': keys('th', 'Enter'),
  'the order by a menu': inTurn(
    keys('th', 'Alt+ArrowDown'),
    press('[role=menuitem]', 'Sort descending'),
  ),
  'a refresh': inTurn(press('[aria-label="More"]'), press('[role=menuitem]', 'Refresh')),
  // The last entry of the menu is the filter.
  'a filter': keys(
    'th[data-column-id=AMT]',
    ...['Alt+ArrowDown', 'ArrowUp', 'ArrowRight', 'Tab', '5', 'Enter'],
  ),
  'a range of days': press('.vq-date-filter button', 'Apply'),
  'the usual days': press('.vq-date-filter button', 'Reset'),
  'another workspace': press('[role=tab]', 'WS2'),
  'another currency': inTurn(
    press('.x-panel-combo .x-form-trigger'),
    press('[role=option]', 'Euro'),
  ),
  'a moved column': (page: Page) =>
    page.locator('th', { hasText: 'City' }).dragTo(page.locator('th[data-column-id=AMT]')),
};

/** If the user keeps their entries, the window stays open. */
const ofDesksWindow = {
  'a filter in a window': inTurn(
    press('[aria-label="More"]'),
    press('[role=menuitem]', 'Filter'),
    type('dialog input:not([readonly])', 'Agra'),
    press('dialog button', 'Apply'),
  ),
};

/**
 * The filter stands last because refusing it leaves its panel open, which would be in the way of a
 * step after it.
 */
const ofTouch = {
  'a refresh': inTurn(press('.toolsIcon'), press('.toolTipMenu button', 'Refresh')),
  'another page': press('.nextButton'),
  'the landing page': press('.default_landing_page'),
  'a range of days': press('.date-filter-apply'),
  'the usual days': press('.date-filter-reset'),
  'a filter': inTurn(
    press('[data-item-id=columnFilter]'),
    type('.column-filter input[type=text]', '5'),
    press('[data-item-id=columnFilterApply]'),
  ),
};

// Paging differs by view type, so the step to another page is added per row of this table. `nth=1`
// counts from zero and means the second arrow. The desk's window filter is spread last, since its
// window stays open after a refusal.
it.each<[user: string, viewType: string, steps: Record<string, Step>]>([
  ['seller1', 'CLASSIC_GRID', { ...ofPhone, 'another page': press('[data-page="2"]') }],
  ['seller1', 'PAGING', ofPhone],
  ['seller1', 'LIST', { ...ofPhone, 'another page': press('[data-item-id="load_next"]') }],
  [
    'desk1',
    'CLASSIC_GRID',
    { ...ofDesk, 'another page': press('.vq-page-arrow >> nth=1'), ...ofDesksWindow },
  ],
  [
    'desk1',
    'PAGING',
    { ...ofDesk, 'the bar below': press('.vq-toolbar .flaticon-refresh'), ...ofDesksWindow },
  ],
  [
    'desk1',
    'LIST',
    { ...ofDesk, 'the bar below': press('.vq-toolbar .flaticon-refresh'), ...ofDesksWindow },
  ],
  ['touch1', 'PAGING', ofTouch],
])(
  '%s loses what stands in the rows of a list (%s) only if they agree',
  async (user, viewType, steps) => {
    const { page, atRest, server } = await openList(user, viewType);
    const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
    const field = page.locator('.note').first();
    // The server's log of requests only matters here as a difference: the number is taken once
    // after typing and must be the same after each refused step.
    const loads = () => server.requests.filter(({ fields }) => fields.WIDGET_ID === 'L1').length;
    // The default would serve an empty table of steps. It satisfies the type, as each table above
    // has entries.
    const [first = pressPhonesKey] = Object.values(steps);
    // With nothing typed yet, the same step has to go through without a question. This shows that
    // the later questions come from the entry and not from the step.
    await first(page);
    await atRest();
    expect(await question.count()).toBe(0);

    await field.fill('Chair');
    // Counted after `atRest`, so that a load which the first step started is not taken for one
    // that a refused step caused.
    const before = loads();
    for (const [name, step] of Object.entries(steps)) {
      await step(page);
      // The click waits for the button, so a step that asks nothing fails here with a timeout.
      await question.getByRole('button', { name: 'Cancel' }).click();
      // The old question has to be gone before the next step, or its Cancel button could be
      // pressed in place of the new one.
      await question.waitFor({ state: 'hidden' });
      await atRest();
      // The name is part of the compared value so that a failure tells which step lost the text or
      // loaded the list.
      expect([name, await field.inputValue(), loads()]).toEqual([name, 'Chair', before]);
    }
    // On touch screens, the filter that was not applied is still open.
    await page.keyboard.press('Escape');

    // Once the user agrees, the step must take effect, and the poll gives the new rows time to
    // arrive. The button reads OK or Yes, depending on the user's kind of screen.
    await first(page);
    await question.getByRole('button', { name: /OK|Yes/ }).click();
    await expect.poll(() => field.inputValue()).toBe('');
    await atRest();

    // A refresh that code calls is not held back: the field empties although nobody answers a
    // question here.
    await field.fill('Chair');
    await page.evaluate("vq.widgets.getWidget('L1').refresh()");
    await expect.poll(() => field.inputValue()).toBe('');
  },
);

it('a turned phone shows a table as cards only once nothing stands in its rows', async () => {
  const { page, atRest } = await openList('seller1', 'CLASSIC_GRID');
  const field = page.locator('.note').first();
  // Returns how many card lists are on the page at the new width: 0 stands for the table, 1 for
  // cards.
  const turn = async (width: number) => {
    await page.setViewportSize({ width, height: 800 });
    await atRest();
    return page.locator('.vq-list-cards').count();
  };
  await field.fill('Chair');
  // The elements of the array are evaluated from left to right, so the value is read after the
  // turn. At 300 pixels the table is still there, as is the text.
  expect([await turn(300), await field.inputValue()]).toEqual([0, 'Chair']);
  // The refresh empties the rows, and the change of layout that was put off can now happen.
  await page.evaluate("vq.widgets.getWidget('L1').refresh()");
  await page.locator('.vq-list-cards').waitFor();
  await field.fill('Chair');
  // The rule holds in the other direction too: cards with an entry remain cards at 700 pixels, the
  // width at which this list started as a table.
  expect([await turn(700), await field.inputValue()]).toEqual([1, 'Chair']);
});

it('a list at the desk that gets narrow keeps its columns until nothing stands in its rows', async () => {
  const { page, atRest } = await openList('desk1', 'PAGING');
  const field = page.locator('.note').first();
  const resize = async (width: number) => {
    await page.setViewportSize({ width, height: 800 });
    await atRest();
  };
  await field.fill('Chair');
  // The code that guards entries loads with the first one.
  await atRest();
  // 380 pixels are narrow enough for the other layout, as the wait after the refresh shows, yet
  // the row and its text have to stay for now.
  await resize(380);
  expect(await field.inputValue()).toBe('Chair');
  await page.evaluate("vq.widgets.getWidget('L1').refresh()");
  await page.locator('.vq-narrow-content').first().waitFor();
  // Nothing is typed at this point, so widening needs no consent. The poll waits until a note
  // field exists and is empty.
  await resize(1280);
  await expect.poll(() => field.inputValue()).toBe('');
});

it('after a swipe to the next page, the user types nothing into the rows that go', async () => {
  const { page, server } = await openList('touch1', 'PAGING', 'bySwipe');
  // A page has ten records, so the second one starts at record 10.
  const next = { WIDGET_ID: 'L1', start: '10' };
  // The answer is held back to keep the list between two pages for as long as the test types. It
  // has to be set up before the swipe, or the answer could arrive first.
  const release = server.hold(next);
  const field = page.locator('.note').first();
  // The tap puts the focus into the field. If the swipe did not take it away, the typed word would
  // end up in a row that is about to vanish.
  await field.tap();
  // `next` starts to listen before the swipe begins, so the request cannot slip by unseen.
  await Promise.all([server.next(next), swipe(page, 300, -200)]);
  await page.keyboard.type('Chair');
  expect(await field.inputValue()).toBe('');
  release();
  // The second bullet becomes current after the release, which proves that the swipe did lead to
  // the next page.
  await page.locator('.swipe-bullets.current[aria-label="2"]').waitFor();
});

// The whole tables are passed, but the test takes just the refresh out of each, as this step
// exists for all three kinds of user.
it.each([
  ['seller1', 'CLASSIC_GRID', ofPhone],
  ['seller1', 'PAGING', ofPhone],
  ['desk1', 'PAGING', ofDesk],
  ['touch1', 'PAGING', ofTouch],
])(
  'when %s saves one row of a list (%s), what stands in another one is still asked about',
  async (user, viewType, { 'a refresh': refresh }) => {
    const { page, atRest, server } = await openList(user, viewType);
    server.answer({ INPUT_ACTION: 'KEEP' }, { json: { STATUS: 'SUCCESS' } });
    const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
    const fields = page.locator('.note');
    // Presses the button of one row and returns once the request has been made and the page is at
    // rest. The wait is set up before the click so that a fast request is not missed.
    const keep = async (row: number) => {
      const saved = server.next({ INPUT_ACTION: 'KEEP' });
      await page.locator('.keep').nth(row).click();
      await saved;
      await atRest();
    };
    await fields.nth(0).fill('Chair');
    await fields.nth(1).fill('Table');
    // Saving the first row must not clear the mark of the second: Table is still unsaved, so the
    // refresh has to ask.
    await keep(0);
    await refresh(page);
    await question.getByRole('button', { name: 'Cancel' }).click();
    await question.waitFor({ state: 'hidden' });
    expect(await fields.nth(1).inputValue()).toBe('Table');

    await keep(1);
    // Both rows are saved now, so the refresh runs at once. The fields come back empty because the
    // server in this test only reports success.
    await refresh(page);
    await expect.poll(() => fields.nth(1).inputValue()).toBe('');
    // Checked after the rows are new. Any earlier, a count of zero could just mean that the
    // question had not appeared yet.
    expect(await question.count()).toBe(0);
  },
);

/**
 * The id fills the gap in the name of the item: `saveAs` leads to `portlet_saveAsTool`.
 */
const phonesTool = (id: string): Step =>
  inTurn(
    press('[data-item-id="portlet_moreTool"]'),
    press(`[data-item-id="portlet_${id}Tool"]:visible`),
  );

const savedViews = press('[aria-label="Saved views"]');

// The phone gets to another view by reverting, the desk by choosing Mine, the view that the test
// itself has just saved.
it.each<[user: string, save: Step, choose: Step]>([
  ['seller1', phonesTool('saveAs'), phonesTool('revert')],
  [
    'desk1',
    inTurn(savedViews, press('[role=menuitem]', 'Save view as')),
    inTurn(savedViews, press('[role=menuitemradio]', 'Mine')),
  ],
])(
  '%s saves the view of a list with entries in its rows, which only another view takes along',
  async (user, save, choose) => {
    const { page, atRest } = await openList(user, 'PAGING');
    const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
    const field = page.locator('.note').first();
    await field.fill('Chair');
    await save(page);
    // A locator is looked up anew at each use, so this means whichever dialog is last at that
    // moment. It must not be used after the message has opened.
    const window = page.getByRole('dialog').last();
    await window.locator('input').fill('Mine');
    await window.getByRole('button', { name: /^Save/ }).click();
    const message = page.getByRole('dialog').filter({ hasText: 'The view was saved.' });
    await atRest();
    await message.getByRole('button', { name: 'OK' }).click();
    await atRest();
    // Saving neither asked nor redrew the rows. The text is still in its field and still counts as
    // unsaved, which the next steps rely on.
    expect([await question.count(), await field.inputValue()]).toEqual([0, 'Chair']);

    await choose(page);
    await question.getByRole('button', { name: 'Cancel' }).click();
    await atRest();
    expect(await field.inputValue()).toBe('Chair');
    // The refusal left the old view in place, so the same choice can be made again, this time with
    // consent.
    await choose(page);
    await question.getByRole('button', { name: 'OK' }).click();
    await expect.poll(() => field.inputValue()).toBe('');
  },
);

it('a group at the desk closes over entries in its records only if the user agrees', async () => {
  const { page, atRest, server } = await openList('desk1', 'ADVGROUP');
  server.answer({ INPUT_ACTION: 'KEEP' }, { json: { STATUS: 'SUCCESS' } });
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  const fields = page.locator('.note');
  // `openList` has already expanded a group of this view type, so there is one to collapse.
  const fold = press('td [aria-label=Collapse]');
  await fields.nth(0).fill('Chair');
  await fields.nth(1).fill('Table');
  // Only the first record is saved. The second still holds unsaved text, and that alone must make
  // the group ask before it closes.
  await page.locator('.keep').first().click();
  await atRest();
  await fold(page);
  await question.getByRole('button', { name: 'Cancel' }).click();
  expect(await fields.nth(1).inputValue()).toBe('Table');
  await page.locator('.keep').nth(1).click();
  await atRest();
  await fold(page);
  // A closed group takes its records out of the page, so the count of fields falls to zero, this
  // time without consent because both records are saved.
  await expect.poll(() => fields.count()).toBe(0);
  expect(await question.count()).toBe(0);
});
