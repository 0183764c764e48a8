/*
 * Opens the form in a browser with a view of invoices, and works it by clicks and keys as a user
 * does. Results are read mainly from the fields that would be sent, and otherwise from what is
 * visible or from messages. The helpers look components up by id and read the form that was opened
 * last, so a test has to open one before it uses them. That form is destroyed after the test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ItemSelector } from '../../controls/itemSelector/itemSelector';
import { byId } from '../../toolkit/base/componentTable';
import type { Field } from '../../toolkit/fields/field';
import { accountGroups, addInvoiceTexts, invoiceView, invoiceViews } from './editedFixture';
import { PreferencesForm } from './preferencesForm';

let form: PreferencesForm;

beforeEach(() => page.viewport(1280, 900));
afterEach(() => form.panel.destroy());

/**
 * Takes the fields of the view that matter to a test. The texts are added first, because the form
 * looks up its labels while it is being made.
 */
function open(fields: Partial<ViewMetadata> = {}): void {
  addInvoiceTexts();
  form = new PreferencesForm({
    edited: { VIEW_MD: invoiceView(fields) },
    views: invoiceViews,
    accountGroups,
    selectView: vi.fn(),
  });
  form.panel.render(document.body);
}

const field = (id: string) => byId(id) as unknown as Field;
const selector = (id: string) => byId(id) as unknown as ItemSelector;
const box = (name: string) => page.getByRole('checkbox', { name, exact: true });
const fields = () => form.getViewFields('Mine');

/**
 * The values count by position: the text or number, then the first and the second date. A filter
 * by date therefore starts with an empty text.
 */
const filter = (
  FLD_COLUMN_ID: string,
  FLD_FILTER_TYPE: string,
  ...FLD_FILTER_VALUES: string[]
) => ({ FLD_COLUMN_ID, FLD_FILTER_TYPE, FLD_FILTER_VALUES });

/** Chooses an entry of a drop-down as a user does. */
async function choose(id: string, name: string): Promise<void> {
  await userEvent.click(field(id).input);
  // The form's own lists can have an entry of the same name, such as "City" in the order of the
  // columns, so the last match is taken.
  await page.getByRole('option', { name, exact: true }).last().click();
}

/** Clicks an entry of one of the two lists, and then a button between them. */
async function move(id: string, entry: string, button: string): Promise<void> {
  // The search stays within one selector, since both have a button such as "Remove".
  const within = page.elementLocator(selector(id).element);
  await within.getByRole('option', { name: entry, exact: true }).click();
  await within.getByRole('button', { name: button, exact: true }).click();
}

test('a column that the user ticks joins the end of the order, and one that is unticked leaves it', async () => {
  open();
  await box('City').click();
  await box('Account').click();
  const order = 'ACC_GR_NAME,STATE,NET_PLUS,TOTAL_AMT,EQUIV,ACCT_NBR';
  // Only the order follows the clicks. Among the ticked columns ACCT_NBR comes fourth, although it
  // was ticked last.
  expect(fields()).toMatchObject({
    VIEW_NAME: 'Mine',
    MULTI_SELECT: order,
    COLUMNS_ORDER_COMBO: order,
    COLUMNS_GROUP: 'NUMBER,ACC_GR_NAME,STATE,ACCT_NBR,NET,TOTAL_AMT,DUE_DT,EQUIV',
  });
});

test('the buttons beside the order move what is selected', async () => {
  open();
  const within = page.elementLocator(field('COLUMNS_ORDER_COMBO').element);
  // Nothing is selected yet, so this click must leave the order as it is.
  await page.elementLocator(document.getElementById('IMG_UPBUTTON') as Element).click();
  await within.getByRole('option', { name: 'City' }).click();
  await userEvent.keyboard('{Control>}');
  await within.getByRole('option', { name: 'State' }).click();
  await userEvent.keyboard('{/Control}');
  await page.elementLocator(document.getElementById('IMG_UPBUTTON') as Element).click();
  expect(field('COLUMNS_ORDER_COMBO').getValue() as string).toBe('STATE');
  // The value of the field covers only what is selected, whereas the order that is sent has all
  // six columns.
  expect(fields().MULTI_SELECT).toBe('CITY,STATE,ACC_GR_NAME,NET_PLUS,TOTAL_AMT,EQUIV');

  // The list is too low for a seventh column.
  await box('Account').click();
  // Reading the fields has selected all columns, so City has to be clicked again before it can
  // move alone.
  await within.getByRole('option', { name: 'City' }).click();
  const down = page.elementLocator(document.getElementById('IMG_DOWNBUTTON') as Element);
  // Among seven columns, six steps reach the bottom from any place.
  for (let step = 1; step < 7; step += 1) await down.click();
  expect(fields().MULTI_SELECT).toMatch(/,CITY$/);
  // The whole entry has to be in sight, so the list must scroll along with the column that moves.
  await expect.element(within.getByRole('option', { name: 'City' })).toBeInViewport({ ratio: 1 });
});

test('grouping by account shows the day, and grouping by group of accounts those groups', async () => {
  open();
  await move('GROUP_BY', 'Account', 'Add');
  // While the records are grouped by account, the user can see this box but not untick it. Once
  // Account is removed, the box is hidden and its key is no longer among the ticked columns.
  await expect.element(box('End of the day before')).toBeChecked();
  await expect.element(box('End of the day before')).toBeDisabled();
  await move('GROUP_BY', 'Account', 'Remove');
  expect(fields().COLUMNS_GROUP).not.toContain('PRIOR_DAY_EOD_DATE');
  expect(byId('PRIOR_DAY_EOD_DATE')?.isVisible()).toBe(false);

  await move('GROUP_BY', 'State', 'Remove');
  // State has to stay grouped, so the click on "Remove" has changed nothing.
  expect(fields().GROUP_BY).toBe('STATE,ACC_GR_NAME');
  expect(selector('ACCOUNT_GRP').isVisible()).toBe(true);
  await move('GROUP_BY', 'Account group', 'Remove');
  expect(selector('ACCOUNT_GRP').isVisible()).toBe(false);
  await move('GROUP_BY', 'Account group', 'Add');
  expect([fields().GROUP_BY, selector('ACCOUNT_GRP').isVisible()]).toEqual([
    'STATE,ACC_GR_NAME',
    true,
  ]);
});

test('a view covers the groups of accounts in its filter, and at least one', async () => {
  // This constant hides the helper of the same name. Only the column and its values matter here,
  // so it has no type of filter.
  const filter = { FLD_COLUMN_ID: 'ACC_GR_ID', FLD_FILTER_VALUES: ['G1', 'G2'] };
  open({ FILTERS: [filter] });
  expect(fields().ACCOUNT_GRP).toBe('G1,G2');
  await move('ACCOUNT_GRP', 'Savings', 'Remove');
  // G2 is the only group left by now, so this removal is refused.
  await move('ACCOUNT_GRP', 'Loans & credit', 'Remove');
  expect(fields().ACCOUNT_GRP).toBe('G2');
});

test('a filter has the fields that suit its column, and only these are sent', async () => {
  open();
  await choose('FILTER1_COMBO_PREF_FILTER', 'City');
  await userEvent.fill(field('FILTER_TEXT1_PREF_FILTER').input, 'Pu');
  await choose('FILTER1_COMBO_PREF_FILTER', 'Due');
  const shown = () =>
    ['FILTER_TEXT1', 'FILTER_DATE1', 'FILTER_DATE2'].filter((id) =>
      field(`${id}_PREF_FILTER`).isVisible(),
    );
  expect(shown()).toEqual(['FILTER_DATE1']);
  // A hidden field keeps what was typed into it, but its text is sent as empty.
  expect(field('FILTER_TEXT1_PREF_FILTER').getValue()).toBe('Pu');
  expect(fields().FILTER_TEXT1_PREF_FILTER).toBe('');
  await choose('CONSTRAINT1_COM_PREF_FILTER', 'range');
  expect(shown()).toEqual(['FILTER_DATE1', 'FILTER_DATE2']);
  // The entries of an array are evaluated in order, so the faults are marked before the message is
  // read.
  expect([form.markFaults(), field('FILTER_DATE1_PREF_FILTER').getMessage()]).toEqual([
    true,
    'Date is required.',
  ]);
  await choose('CONSTRAINT1_COM_PREF_FILTER', 'dtEquals');
  expect(shown()).toEqual(['FILTER_DATE1']);
  // A single space is the key of the entry for no choice. The event is fired here by hand, as no
  // user chooses the entry.
  field('FILTER1_COMBO_PREF_FILTER').setValue(' ');
  field('FILTER1_COMBO_PREF_FILTER').fireEvent('select');
  expect([shown(), form.markFaults()]).toEqual([[], false]);
});

test('without a column, the condition of a filter is the entry for no choice', async () => {
  open();
  const shown = () =>
    ['CONSTRAINT1', 'CONSTRAINT2'].map((id) => field(`${id}_COM_PREF_FILTER`).getText());
  expect(shown()).toEqual(['Select', 'Select']);
  await choose('FILTER1_COMBO_PREF_FILTER', 'City');
  await choose('CONSTRAINT1_COM_PREF_FILTER', 'contains');
  expect(shown()).toEqual(['contains', 'Select']);
  await choose('FILTER1_COMBO_PREF_FILTER', 'Select');
  // Taking the column away also takes away the condition that was chosen for it.
  expect(shown()).toEqual(['Select', 'Select']);
});

test('saved filters come back as they were', () => {
  open({
    FILTERS: [
      filter('DUE_DT', 'range', '', '01/06/2026', '30/06/2026'),
      filter('TOTAL_AMT', 'L', '1234.5', '', ''),
      filter('CITY', 'contains', 'x'),
    ],
  });
  // The saved type L comes back as the condition ">=". The form has two rows for filters, so the
  // third saved one isn't shown.
  expect(fields()).toMatchObject({
    FILTER1_COMBO_PREF_FILTER: 'DUE_DT',
    CONSTRAINT1_COM_PREF_FILTER: 'range',
    FILTER_DATE1_PREF_FILTER: '01/06/2026',
    FILTER_DATE2_PREF_FILTER: '30/06/2026',
    FILTER2_COMBO_PREF_FILTER: 'TOTAL_AMT',
    CONSTRAINT2_COM_PREF_FILTER: '>=',
    FILTER2_TEXT1_PREF_FILTER: '1234.5',
  });
  expect(form.markFaults()).toBe(false);
});

test('a filter says why it cannot be saved', async () => {
  open({
    FILTERS: [filter('TOTAL_AMT', '>'), filter('DUE_DT', 'range', '', '30/06/2026', '01/06/2026')],
  });
  const amount = field('FILTER_TEXT1_PREF_FILTER');
  await userEvent.fill(amount.input, '5x');
  expect([form.markFaults(), amount.getMessage()]).toEqual([true, 'Enter a number.']);
  // One call marks both rows, so the second has its message as well. Its range runs from 30 June
  // back to 1 June.
  expect(field('FILTER2_DATE2_PREF_FILTER').getMessage()).toBe(
    'The first date has to be before the second.',
  );
});

test('without a column, the view has no direction in which it is sorted', async () => {
  open();
  expect(fields()).toMatchObject({ SORT_FLD_PREF: 'TOTAL_AMT', SORT_DIREC_PREF: 'DESC' });
  field('SORT_FLD_PREF').focus();
  // The Home key goes to the first entry, which stands for no column.
  await userEvent.keyboard('{Home}');
  expect(field('SORT_DIREC_PREF').getValue()).toBe(' ');
  await choose('SORT_DIREC_PREF', 'Ascending');
  // Even a direction that the user chooses doesn't stay while there is no column to sort by.
  expect(field('SORT_DIREC_PREF').getValue()).toBe(' ');
});

test('what the view leaves to nobody is out of sight', () => {
  open({ FLD_COL_ORDER_IND: 'N', FLD_GROUPED_IND: 'N', FLD_FILTER_IND: 'N' });
  for (const id of ['COLUMNS_ORDER_COMBO', 'GROUP_BY', 'SORT_FLD_PREF', 'LAST_COL']) {
    expect(field(id).isVisible()).toBe(false);
  }
  // The order is still sent when it is out of sight, but as an empty text.
  expect(fields().MULTI_SELECT).toBe('');
});
