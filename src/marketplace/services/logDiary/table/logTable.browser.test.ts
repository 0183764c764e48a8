/*
 * Draws the log tables of both sides in a real browser and uses them as a user would. `draw` puts
 * the rows into the shared store, fills the page from the template and calls the registered
 * handler, so a test can compare cells, buttons and recorded changes. The store and the unsaved
 * changes outlast a drawing, and several tests draw twice to rely on that. The hooks therefore set
 * the state and the clauses before each test, and clear the changes after it.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import '#core/dialogs/dialog';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import '#kit/templateHelpers/helpers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { standIn } from '#test/standIn';
import { templates } from '#workspace/templates/engine';
import '../../../common/templateHelpers/helpers';
import { clearModel } from '../../grid/sentChanges';
import type { LogRow } from '../../requests/records';
import { serviceStore } from '../../serviceStore';
import { diaries } from '../diaries';
import { setShownWeek } from '../selection/reload';
import { changesOf } from './changes';
import { noteRefusal, withVersions } from './newerRows';
import './tableHandlers';

/**
 * The first values of a row that was delivered and has no clause. The switches are texts here, but
 * the table records them as booleans.
 */
const values = {
  $hours: 8,
  isActive: 'true',
  seller_comments: '',
  consignee_comments: '',
  crac_deduction_amount: '',
  sla_required: 'false',
  sla_clause: '-1',
  sla_instance: '',
  sla_amount: '',
};

const row = (service_log_id: number, changes: object = {}, slot_id = ''): LogRow => {
  // Both sides get the same values, so a row can be drawn in either diary.
  const all = { ...values, ...changes };
  return { service_log_id, slot_id, seller_entered_data: all, consignee_approved_data: all };
};

/**
 * The amount of '100' is the first value that a reset has to bring back.
 */
const applied = (sla_clause: string, sla_instance: string) => ({
  sla_required: 'true',
  sla_clause,
  sla_instance,
  sla_amount: '100',
});

/** Draws the table as its widget does. */
function draw(side: 'Seller' | 'Consignee', rows: LogRow[]) {
  serviceStore.LOG_CYCLES_DATA = rows;
  const { widgetId } = diaries[side];
  const name = `${side === 'Seller' ? '' : 'CONSIGNEE_'}log_diary_editable_template`;
  const markup = templates[`zav/fulfilment/services/${name}`]?.({
    records: [{ log_data: rows, order_SLA_Info: { AggCycleStatus: 'OPEN' } }],
  });
  // The code finds the table by the widget's ID, and the buttons by the names of their containers,
  // so both must be in this markup.
  document.body.innerHTML = `<div id="workspaceContainer"><div data-widgetid="${widgetId}">
    <main>${markup}</main>
    <div class="SUBMIT_SRVC_BBTN_outerCont">Save</div>
    <div class="FINAL_SUBMIT_SRVC_BBTN_outerCont">Submit</div>
  </div></div>`;
  const elem = document.querySelector('main') as HTMLElement;
  const app = new Lifetime();
  // Ends what the handlers have tied to the screen, even if the test fails.
  onTestFinished(() => app.end());
  // The handler expects the screen as `this`. Without a registered handler the call would be
  // skipped, and the table would stay plain markup.
  VWEH.getHandler(widgetId, VWEC.AFTER_TEMPLATE_LOAD)?.call(app, { elem });
}

/**
 * The cells come in the order of the rows, so the index of a cell is the index of its row.
 */
const cells = (column: string) =>
  [...document.querySelectorAll(`[data-col-id="${column}"][data-model]`)] as HTMLInputElement[];
const cell = (column: string, index = 0) => cells(column)[index] as HTMLInputElement;

// Later files would be asked about the changes before they leave the page.
afterEach(() => {
  clearModel(changesOf('Seller'));
  clearModel(changesOf('Consignee'));
});

beforeEach(() => {
  // In this state both sides can edit.
  serviceStore.AggCycleActiveStatus = 'OPEN';
  serviceStore.sla_clauses = [
    { id: 'A', name: 'Late start' },
    { id: 'B', name: 'Short staffed' },
  ];
});

/** Returns the values under their headings, row by row. */
const shownValues = () => {
  // Using the headings as keys reveals a value that has slipped into a neighbouring column.
  const headings = [...document.querySelectorAll('th')].map((heading) => heading.textContent);
  return [...document.querySelectorAll('tbody tr')].map((line) =>
    Object.fromEntries(
      [...line.children].map(({ textContent, firstElementChild }, index) => [
        headings[index],
        firstElementChild instanceof HTMLInputElement ? firstElementChild.value : textContent,
      ]),
    ),
  );
};

it('a week can be saved, but not submitted, while some of its rows are missing', () => {
  const shownButtons = () =>
    ['Save', 'Submit'].filter((text) =>
      page.getByText(text, { exact: true }).element().checkVisibility(),
    );
  serviceStore.lacksRows = true;
  draw('Seller', [row(1)]);
  expect(shownButtons()).toEqual(['Save']);
  // The flag is only read while a table is being prepared, so the rows are drawn again. Resetting
  // it also keeps it from the later tests.
  serviceStore.lacksRows = false;
  draw('Seller', [row(1)]);
  expect(shownButtons()).toEqual(['Save', 'Submit']);
});

it('every value stands under its own heading, whichever columns a row has', () => {
  const entry = (data: Record<string, unknown>) => ({
    seller_entered_data: data,
    consignee_approved_data: data,
  });
  // The rows share only `$hours`, and the second has it in another place. A column that a row
  // lacks must stay empty, while a 0 must be shown. The name of the slot contains tags, which must
  // appear as text.
  draw('Seller', [
    { service_log_id: 1, ...entry({ $hours: 8, $place: 'Gate' }) },
    { service_log_id: 2, slot_id: 'Car <b>1</b>', ...entry({ $km: 60, $hours: 0 }) },
  ]);
  expect(shownValues()).toMatchObject([
    { Resource: '', hours: '8', place: 'Gate', km: '' },
    { Resource: 'Car <b>1</b>', hours: '0', place: '', km: '60' },
  ]);
});

it('a slot that the seller marks as not delivered gets its first values back', async () => {
  draw('Seller', [row(1, { consignee_comments: 'Seen', crac_deduction_amount: '5' })]);
  // The message stands in the element right after the input.
  const fault = () => cell('$hours').nextElementSibling?.textContent;
  // Pasted and composed text isn't filtered like typed characters.
  await userEvent.click(cell('$hours'));
  cell('$hours').value = '7,5';
  // Leaving the cell is what gets the entry judged.
  await userEvent.tab();
  expect(fault()).toBe('Please enter valid numbers');
  // The slot was delivered at first, so this click switches it off.
  await userEvent.click(cell('isActive'));
  expect([cell('$hours').value, cell('$hours').disabled, fault()]).toEqual(['8', true, '']);
  // The changed row is recorded with all its values. What the consignee has entered must survive
  // the seller's switch.
  expect(serviceStore.LOG_MODEL_DATA?.[1]).toMatchObject({
    isActive: false,
    $hours: '8',
    consignee_comments: 'Seen',
    crac_deduction_amount: '5',
    dataModified: true,
  });
  // Switching it on again opens only the seller's own cells. The deduction and the agreement stay
  // closed on this side.
  await userEvent.click(cell('isActive'));
  const open = ['$hours', 'seller_comments', 'crac_deduction_amount', 'sla_required'];
  expect(open.map((column) => cell(column).disabled)).toEqual([false, false, true, true]);
});

it('the consignee can take an amount off a slot that was not delivered', async () => {
  draw('Consignee', [row(1)]);
  await userEvent.click(cell('isActive'));
  const columns = ['$hours', 'seller_comments', 'consignee_comments', 'crac_deduction_amount'];
  // For the consignee the same switch closes the hours, but leaves the comment and the deduction
  // open.
  expect(columns.map((column) => cell(column).disabled)).toEqual([true, true, false, false]);
});

it('the uses of a clause stay numbered without a gap', async () => {
  draw(
    'Consignee',
    [1, 2, 3].map((use) => row(use, applied('A', String(use)))),
  );
  const numbers = () => cells('sla_instance').map(({ textContent }) => textContent);
  // They are read back, and some languages have other digits.
  expect(cells('sla_instance').some(({ translate }) => translate)).toBe(false);
  // The second row leaves clause A, so the third moves up from 3 to 2, and B starts at 1.
  await userEvent.selectOptions(cell('sla_clause', 1), 'B');
  expect(numbers()).toEqual(['1', '1', '2']);
  expect(serviceStore.SLA).toEqual({ A: 2, B: 1 });

  // Changes the amount, so that the reset below has something to undo: the model must have '100'
  // again.
  await userEvent.fill(cell('sla_amount'), '300');
  // The first row loses its clause, which makes the third row the only use of A, with the number
  // 1.
  await userEvent.click(cell('sla_required'));
  expect(numbers()).toEqual(['', '1', '1']);
  expect(serviceStore.SLA).toEqual({ A: 1, B: 1 });
  // The list shows '-1' for no clause, while the model records an empty text.
  expect([cell('sla_clause').value, cell('sla_clause').disabled]).toEqual(['-1', true]);
  const none = { sla_required: false, sla_clause: '', sla_instance: '', sla_amount: '100' };
  // The user never touched the third row. It is recorded because its number has changed, and with
  // its hours, not just the number.
  expect(serviceStore.LOG_MODEL_DATA).toMatchObject({
    1: none,
    2: { sla_clause: 'B', sla_instance: '1' },
    3: { sla_clause: 'A', sla_instance: '1', $hours: '8', dataModified: true },
  });
});

it('a tablet leaves room to read what is entered', async () => {
  const device = vi.spyOn(systemPreferences, 'getDevice').mockReturnValue('M');
  // The size of the page outlasts the test, so it is put back afterwards.
  const { innerWidth, innerHeight } = window;
  await page.viewport(800, 600);
  onTestFinished(async () => {
    device.mockRestore();
    await page.viewport(innerWidth, innerHeight);
  });
  draw('Consignee', [row(1, applied('B', '1'))]);
  const widthOf = (column: string) => cell(column).offsetWidth;
  // Comparing the narrowest cell covers the whole group. Numbers need less room than the clause
  // and the comment, which must be at least 150 pixels wide.
  expect(Math.min(...['$hours', 'sla_amount'].map(widthOf))).toBeGreaterThan(80);
  expect(Math.min(...['sla_clause', 'consignee_comments'].map(widthOf))).toBeGreaterThanOrEqual(
    150,
  );
});

it('a phone only lays out the rows in sight, so that a log of many guards opens quickly', async () => {
  const rows = Array.from({ length: 50 }, (_, index) => row(index, {}, `Guard ${index}`));
  draw('Seller', rows);
  const cells = [...document.querySelectorAll('[data-title="Resource"]')];
  // With this option an element also counts as invisible while the browser skips its contents
  // because of `content-visibility: auto`.
  const isLaidOut = (cell?: Element) => cell?.checkVisibility({ contentVisibilityAuto: true });
  // The browser decides what to skip when it renders, which is after the drawing, so the test has
  // to wait for it.
  await expect.poll(() => [isLaidOut(cells.at(0)), isLaidOut(cells.at(-1))]).toEqual([true, false]);
});

it('a week that is closed has no buttons, and its unsaved changes are gone', () => {
  const buttons = () =>
    ['Save', 'Submit'].map((name) =>
      page.getByText(name, { exact: true }).element().checkVisibility(),
    );
  // Row 1 is in the drawn week, and row 9 is not.
  const changes = {
    1: { $hours: '6', dataModified: true },
    9: { $hours: '7', dataModified: true },
  };
  // Copied into the model that is kept, since the table takes its changes from there.
  Object.assign(changesOf('Seller'), changes);
  draw('Seller', [row(1)]);
  // The unsaved 6 is shown instead of the 8 that the row came with.
  expect([buttons(), cell('$hours').value]).toEqual([[true, true], '6']);
  serviceStore.AggCycleActiveStatus = 'consignee_approved';
  draw('Seller', [row(1)]);
  expect([buttons(), cell('$hours').value]).toEqual([[false, false], '8']);
  // Only the change to the drawn row is dropped. Row 9 may belong to a week that is still open.
  expect(serviceStore.LOG_MODEL_DATA).toEqual({ 9: changes[9] });
  // Opened again, so that only the lack of rows can hide the buttons.
  serviceStore.AggCycleActiveStatus = 'OPEN';
  draw('Seller', []);
  expect(buttons()).toEqual([false, false]);
  const text = 'No log entries for this cycle.';
  // No week has been set as shown yet, so the template's message must be removed.
  expect(document.body.textContent).not.toContain(text);
  // From here on a week is shown. Its `tellFailure` does nothing, so the template's message stays.
  setShownWeek(standIn({ tellFailure: () => {} }), new Lifetime());
  draw('Seller', []);
  expect(document.body.textContent).toContain(text);
});

it('hours that a colleague has changed meanwhile, too, are only replaced once the user knows of it', async () => {
  const open = (VERSION: string, changes: object) =>
    draw('Seller', [{ ...row(21, changes), VERSION }]);
  // The version that a save of this row would carry.
  const sentVersion = () => withVersions('Seller', [{ service_log_id: 21 }])[0]?.VERSION;
  open('first', {});
  await userEvent.fill(cell('$hours'), '5');
  await userEvent.tab();
  open('second', { seller_comments: 'Late' });
  // The colleague has only changed the comment, so it is taken over beside the user's 5, and the
  // version moves on.
  expect([cell('$hours').value, cell('seller_comments').value]).toEqual(['5', 'Late']);
  expect(sentVersion()).toBe('second');
  // The user opens the week twice before the save.
  for (const version of ['third', 'third']) open(version, { $hours: 6, seller_comments: 'Late' });
  // Now both have changed the hours. The user's 5 stays, and so does the version 'second', even
  // when the same rows arrive again.
  expect([cell('$hours').value, sentVersion()]).toEqual(['5', 'second']);
  // Once the refusal has been noted, opening the same rows moves the version on to 'third', and
  // the user's 5 is still kept.
  noteRefusal('Seller', ['21']);
  open('third', { $hours: 6, seller_comments: 'Late' });
  expect([cell('$hours').value, sentVersion()]).toEqual(['5', 'third']);
});

it('what the seller has changed does not go into the save of the consignee', () => {
  changesOf('Seller')[1] = { $hours: '6', dataModified: true };
  draw('Consignee', [row(2)]);
  // Drawing the consignee's table puts that side's own model into the store, which is empty.
  expect(serviceStore.LOG_MODEL_DATA).toEqual({});
  // The seller's change was only set aside, and returns with the seller's table.
  draw('Seller', [row(1)]);
  expect(cell('$hours').value).toBe('6');
});

it('what the seller has changed in the log of one contract does not go into the save of another', () => {
  // The changes are kept by the contract's number, so this is all that a choice needs.
  const choose = (number: string) => {
    serviceStore.SELECTED_ORDER = { contract: { number } };
  };
  // Runs after the hook that clears the changes, so CN-1 is still chosen then, and its changes are
  // the ones cleared.
  onTestFinished(() => {
    delete serviceStore.SELECTED_ORDER;
  });
  choose('CN-1');
  changesOf('Seller')[1] = { $hours: '6', dataModified: true };
  choose('CN-2');
  draw('Seller', [row(2)]);
  expect(serviceStore.LOG_MODEL_DATA).toEqual({});
  choose('CN-1');
  draw('Seller', [row(1)]);
  expect(cell('$hours').value).toBe('6');
});

// The two workspaces differ only in their prefix, which must decide the side whose field holds the
// hours.
it.each([
  ['HOURS_OF_ANOTHER_FIRM', { seller_entered_data: expect.anything() }],
  ['CONSIGNEE_HOURS_OF_ANOTHER_FIRM', { consignee_approved_data: expect.anything() }],
])('in the workspace %s, a script gets the changed hours', (workspaceId, hours) => {
  const workspace = vi.spyOn(workspaceMetadata, 'getCurrentWorkspaceId');
  onTestFinished(() => workspace.mockRestore());
  workspace.mockReturnValue(workspaceId);
  // Server scripts call this function as a global, so the test does, too.
  const { convertDatatoArrayofObjects } = globalThis as unknown as {
    convertDatatoArrayofObjects(model: object): object[];
  };
  // Only the presence of the side's field is checked, not its contents.
  expect(convertDatatoArrayofObjects({ 1: { $hours: '7' } })).toMatchObject([hours]);
});
