/*
 * Runs `ListFilter` in a real browser on a small list of two rows and four columns that the tests
 * draw themselves. A test opens the list with `openList`, picks a column in the menu, fills in the
 * form and checks the request parameters recorded in `loads`. `openList` has to come first in each
 * test, because it assigns the shared `list` and `filter` that the helpers and `afterEach` rely
 * on. Every load draws the tags and rows anew, so an element found before a load may be gone after
 * it.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import { defaultPreferences } from '#core/needs';
import { VGH } from '#core/registries/globalHandlers';
import { VFVR } from '#core/registries/validationTypes';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { $ } from '#kit/document/jquery';
import { searchTypesOf } from '#kit/lists/filters/filterState';
import { replace } from '#test/replace';
import type { ViewType } from '#workspace/widgets/viewTypes';
import '#kit/responsive/dropDowns';
import { templates } from '#workspace/templates/engine';
import { holdTemplate, usePrecompiledTemplates, viewSettings } from '../../views/viewFixture';
import { type FilteredList, ListFilter } from './listFilter';

const columns = [
  ['CITY', 'string'],
  ['AMT', 'float'],
  ['DUE', 'date'],
  ['PAID', 'boolcheck'],
].map(([COL_ID = '', DATA_TYPE = '']) => ({
  COL_ID,
  DATA_TYPE,
  LIST_DATA: COL_ID,
  FILTER_ENABLED: true,
  SUBMENU: searchTypesOf(DATA_TYPE),
}));

/**
 * The cities end in `1.5` and `125` so that a search for `1.5` tells plain text from a pattern:
 * read as a regular expression, it would match both rows.
 */
const rows = ['Pune 1.5', 'Agra 125']
  .map((city, row) => `<p data-grid-records><i data-item-data="CITY|${row}">${city}</i></p>`)
  .join('');

let list: Lifetime;
let filter: ListFilter;
const loads = vi.fn();

function openList(filterForms: FilteredList['filterForms'], viewType: ViewType = 'PAGING'): void {
  list = new Lifetime();
  const { md, elem } = viewSettings({ FLD_VIEW_TYPE: viewType, VIEW_ID: 'V1' });
  // Reads `filter.tags()`, so it may run only once `filter` is assigned. It replaces the content
  // of `elem` but never `elem` itself, to which the listeners of the filter are bound.
  const draw = () => {
    const data = { FILTER_IND: true, headerCols: columns, FILTERS: filter.tags() };
    const parts = ['filterHost', 'filterTools', 'filterBadges'].map((name) =>
      templates[name]?.(data),
    );
    $(elem)
      .empty()
      .prop('innerHTML', parts.join('') + rows);
  };
  filter = new ListFilter(
    {
      md,
      filterContainer: elem,
      filterForms,
      filterColumns: () => columns,
      // Stands in for the request of a list: it records the parameters that would be sent, then
      // draws the tags that belong to them.
      loadFirstPage() {
        loads(filter.filterClass.mergeFilterParams());
        draw();
      },
    },
    list,
  );
  draw();
}

/**
 * Takes the first match at the moment of the call, and the cast hides a missing element. Call it
 * only once the element is on the page, and again after a redraw.
 */
const element = (selector: string) =>
  page.elementLocator(document.querySelector(selector) as Element);

/**
 * Without a search type, the click on the entry of the column is the whole choice. With one, a
 * second click picks it from the submenu of that column.
 */
async function choose(column: string, searchType?: string): Promise<void> {
  await userEvent.click(element('.dropdown-toggle'));
  await userEvent.click(element(`[data-colid="${column}"] > a`));
  if (searchType)
    await userEvent.click(element(`[data-colid="${column}"] [data-submenu="${searchType}"]`));
}

/** The code and the template of the form are loaded when it opens. */
const formIsOpen = () =>
  vi.waitFor(() =>
    expect(document.querySelector('[data-filter-form] :is(input, select)')).not.toBeNull(),
  );

async function openForm(column: string, searchType?: string): Promise<void> {
  await choose(column, searchType);
  await formIsOpen();
}

beforeEach(() => {
  usePrecompiledTemplates();
  loads.mockClear();
  VRB.addBundle('framework', {
    LBL_SEARCH: 'Search',
    LBL_CANCEL: 'Cancel',
    ERR_INVALID_AMOUNT: 'No amount',
  });
  // Users see month, day, year here, so `06/05/2026` is the fifth of June in all tests below.
  const getDateFormatJson = () => ({
    datePositionOne: 'MM',
    dateSeparatorOne: '/',
    datePositionTwo: 'dd',
    dateSeparatorTwo: '/',
    datePositionThree: 'yyyy',
  });
  replace(vq, 'preferences', { ...defaultPreferences, getDateFormatJson });
});

// Ends the owner of the listeners, so that a list does not react to the events of the next test.
afterEach(() => list.end());

it.each(['paging', 'classic'] as const)(
  "filters a %s list by a date in the user's format",
  async (forms) => {
    openList(forms);
    await openForm('DUE', 'on');
    await userEvent.fill(element('[data-filter-form] input'), '06/05/2026');
    await userEvent.keyboard('{Enter}');
    // The request has the day first: the typed `06/05/2026` is sent as `05/06/2026`. The tag and
    // the reopened form must still show what the user typed.
    const request = expect.objectContaining({
      FILTER1_FIELD: 'DUE',
      FILTER1_CONSTRAINT: 'dtEquals',
      FILTER1_VALUE_DATE: '05/06/2026',
    });
    expect(loads.mock.calls).toEqual([[request]]);
    const tag = element('.vq-badge__txt');
    await expect.element(tag).toHaveTextContent('DUE 06/05/2026');
    await userEvent.click(tag);
    await formIsOpen();
    await expect.element(element('[data-filter-form] input')).toHaveValue('06/05/2026');
    await userEvent.click(page.getByRole('button', { name: 'Search' }));
    // Searching again with an unchanged value still loads, with the same parameters.
    expect(loads.mock.calls).toEqual([[request], [request]]);
  },
);

it('applies a filter that is only typed before the user goes on, unless it is refused', async () => {
  openList('paging');
  const goOn = vi.fn();
  await openForm('AMT', 'greater');
  // An empty form has nothing to apply, so the user goes on at once and nothing loads.
  filter.finish(goOn);
  expect([goOn.mock.calls.length, loads.mock.calls.length]).toEqual([1, 0]);
  await page.getByRole('textbox').fill('1.2.3');
  // `1.2.3` is no amount. The refused filter leaves its form open, and `finish` calls `goOn` only
  // when no form is open after the attempt.
  filter.finish(goOn);
  expect([goOn.mock.calls.length, loads.mock.calls.length]).toEqual([1, 0]);
  await page.getByRole('textbox').fill('5');
  filter.finish(goOn);
  expect([goOn.mock.calls.length, loads.mock.calls.length]).toEqual([2, 1]);
  expect(filter.saveAsColFilters).toMatchObject([{ _field: 'AMT' }]);
});

it('shows the texts of the bundle as a reader sees them', async () => {
  // The bundle holds HTML entities. Both the button and the tag must show `&` and `>` as
  // characters, neither escaped twice nor left as entities.
  VRB.addBundle('framework', { LBL_NUM_GT: '&gt;', LBL_SEARCH: 'Find &amp; show' });
  openList('paging');
  await openForm('AMT', 'greater');
  await page.getByRole('textbox').fill('5');
  await page.getByRole('button', { name: 'Find & show' }).click();
  await expect.element(element('.vq-badge__txt')).toHaveTextContent('AMT > 5');
});

it('takes a date from the calendar, which goes with the form', async () => {
  openList('classic');
  await openForm('DUE', 'between');
  const input = element('[name="date_to"]');
  await userEvent.fill(input, '06/05/2026');
  // An element that already has the focus gets no further focus event, so each try takes the focus
  // away and gives it back until the calendar is there.
  await vi.waitFor(() => {
    (document.activeElement as HTMLElement).blur();
    (input.element() as HTMLElement).focus();
    expect(document.querySelector('.air-datepicker')).not.toBeNull();
  });
  // Leaves out the days of the neighbouring months that fill up the first and last week. Index 14
  // is then the 15th in every month, which the pattern below expects.
  const days = '.air-datepicker-cell.-day-:not(.-other-month-)';
  await userEvent.click([...document.querySelectorAll(days)][14] as Element);
  expect((input.element() as HTMLInputElement).value).toMatch(/^\d\d\/15\/\d{4}$/);
  await userEvent.click(page.getByRole('button', { name: 'Cancel' }));
  await expect.element(input).not.toBeVisible();
  // The load empties the container. The calendar must disappear along with the input that opened
  // it.
  filter.clearFilter();
  await vi.waitFor(() => expect(document.querySelector('.air-datepicker')).toBeNull());
});

it('marks a refused amount and asks for nothing', async () => {
  openList('classic');
  await openForm('AMT', 'greater');
  // The form has the focus when it opens, so the keys need no click. The mask drops `x` and leaves
  // `1-2`, whose characters are allowed but which is no amount.
  await userEvent.keyboard('1x-2{Enter}');
  const group = element('.input-group');
  await expect.element(group).toHaveClass('has-error');
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('No amount');
  expect(loads).not.toHaveBeenCalled();
  await userEvent.clear(element('[name="amount_greater"]'));
  await userEvent.keyboard('12{Enter}');
  expect(loads).toHaveBeenCalledWith(expect.objectContaining({ FILTER1_VALUE_TXT: '12' }));
});

it.each([
  [',', '.', '80,000', '80000'],
  ['.', ',', '1.234', '1234'],
  ['.', ',', '-2,5', '-2.5'],
])(
  "with groups by '%s' and decimals after '%s', takes %s as %s",
  async (groupSeparator, decimalSeparator, typed, sent) => {
    // Replaces the preferences of `beforeEach`, and does so before the list opens. With groups by
    // `.` and decimals after `,`, a typed `1.234` is sent as `1234`, while the tag keeps `1.234`.
    const getAmountFormatJson = () => ({ groupSeparator, decimalSeparator });
    replace(vq, 'preferences', { ...defaultPreferences, getAmountFormatJson });
    openList('paging');
    await openForm('AMT', 'greater');
    await userEvent.keyboard(`${typed}{Enter}`);
    expect(loads).toHaveBeenLastCalledWith(expect.objectContaining({ FILTER1_VALUE_TXT: sent }));
    await expect.element(element('.vq-filterbadge')).toHaveTextContent(typed);
  },
);

it('asks for a number of days, and refuses a text that is none', async () => {
  VRB.addBundle('framework', { ERR_INVALID_FIELD: 'No number' });
  openList('paging');
  await openForm('DUE', 'last-n-days');
  const field = page.getByRole('textbox', { name: 'Last number of days' });
  await field.fill('1.5');
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('No number');
  await field.fill('30');
  await userEvent.keyboard('{Enter}');
  const request = { FILTER1_CONSTRAINT: 'LAST_N_DAY', FILTER1_VALUE_PERIOD: '30' };
  // Comparing all calls also proves that the refused `1.5` loaded nothing.
  expect(loads.mock.calls).toEqual([[expect.objectContaining(request)]]);
});

it('the second of two hasty taps on the search does not open the form again', async () => {
  openList('paging');
  await openForm('CITY');
  await userEvent.keyboard('Pune');
  await userEvent.click(page.getByRole('button', { name: 'Search' }));
  // The spy starts after the form was opened and the search made, so it counts only what the taps
  // on the tag cause.
  const open = vi.spyOn(filter, 'renderFilterForm');
  // `detail` is the position of a click in a quick series. A 2 is the second tap of a pair, which
  // has to be dropped after the form closes; a 1 starts a new series and opens the form.
  const tapTag = (detail: number) =>
    document
      .querySelector('.vq-badge__txt')
      ?.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail }));
  tapTag(2);
  expect(open).not.toHaveBeenCalled();
  tapTag(1);
  expect(open).toHaveBeenCalledOnce();
});

it('a form that comes late does not replace that of a later choice', async () => {
  openList('classic');
  // Holds back the template of the text form. Once it is released, the filter opened last is the
  // one for `AMT`, so the late markup must not be shown.
  const { drawings, release } = holdTemplate('listStringForm.vqtpl');
  await choose('CITY');
  await vi.waitFor(() => expect(drawings).toHaveLength(1));
  await openForm('AMT', 'greater');
  release();
  expect(document.querySelector('[name="amount_greater"]')).not.toBeNull();
});

it('filters the keys of an amount by the registered mask, and by its own before there is one', async () => {
  openList('classic');
  await openForm('AMT', 'greater');
  // The own mask of the field lets through `1-`. The mask registered next allows digits and `/`,
  // so the same kind of input adds `2/`, and the field ends as `1-2/`. The form is already open by
  // then, so the mask has to be looked up while the user types.
  await userEvent.keyboard('1x-/');
  VFVR.addToRegistry('AMOUNT', /[\d/]/, 'No amount');
  // The registry is shared by all tests, and a mask left there would change which keys the other
  // amount fields accept.
  onTestFinished(() => void delete VFVR.getVtypes().AMOUNT);
  await userEvent.keyboard('2x-/');
  await expect.element(element('[name="amount_greater"]')).toHaveValue('1-2/');
});

it('applies what needs no form at once, and removes it by its tag', async () => {
  openList('paging');
  await choose('PAID', 'bool_true');
  expect(loads).toHaveBeenCalledWith(expect.objectContaining({ FILTER1_VALUE_TXT: 'true' }));
  // A tap on the text of this tag opens nothing, because a filter like `bool_true` has no value to
  // edit.
  await userEvent.click(element('.vq-badge__txt'));
  expect(document.querySelector('[data-filter-form] button')).toBeNull();
  await userEvent.click(element('.vq-badge__action'));
  expect(loads).toHaveBeenLastCalledWith({});
  expect(document.querySelector('.vq-filterbadge')).toBeNull();
});

it('lets users choose among the values of a column, which the tag names', async () => {
  // The name of the handler ends in the `VIEW_ID` that `openList` sets. It maps stored values to
  // texts for each column: `AGR` is sent, `Agra` is shown.
  VGH.registerHandler('FILTER_V1', () => ({ CITY: { PNQ: 'Pune', AGR: 'Agra' } }));
  openList('classic');
  await openForm('CITY');
  await userEvent.selectOptions(element('#stringContains'), 'Agra');
  await userEvent.click(page.getByRole('button', { name: 'Search' }));
  expect(loads).toHaveBeenCalledWith(expect.objectContaining({ FILTER1_VALUE_TXT: 'AGR' }));
  await expect.element(element('.vq-badge__txt')).toHaveTextContent('CITY Agra');
  VGH.registerHandler('FILTER_V1', () => ({}));
});

it('searches for no value while a choice only asks for one', async () => {
  onTestFinished(() => VGH.registerHandler('FILTER_V1', () => undefined));
  // The key `select` marks an entry that only asks for a choice. While it is selected, a search
  // must not send it as a value.
  VGH.registerHandler('FILTER_V1', () => ({ CITY: { select: 'Select', P1: 'Pune' } }));
  openList('classic');
  await openForm('CITY');
  const search = page.getByRole('button', { name: 'Search' });
  await userEvent.click(search);
  expect(loads).not.toHaveBeenCalled();
  await userEvent.selectOptions(element('[data-filter-form] select'), 'Pune');
  await userEvent.click(search);
  const request = expect.objectContaining({ FILTER1_VALUE_TXT: 'P1' });
  expect(loads.mock.calls).toEqual([[request]]);
});

it('loads once for all filters of business code that can be', () => {
  openList('paging');
  const filters = [
    { column: 'CITY', searchType: 'contains', xType: 'string' },
    { column: 'AMT', searchType: 'equals', xType: 'float' },
    { column: 'DUE', searchType: 'on', xType: 'date' },
  ];
  // `many` is no amount, so the second of the three filters is refused. The other two are still
  // applied, with a single load and a `COLUMN_COUNT` of 2.
  const values = ['Pune', 'many', '06/05/2026'].map((value) => [{ name: '', value }]);
  filter.setFilteredData(filters, values);
  expect(loads.mock.calls).toEqual([[expect.objectContaining({ COLUMN_COUNT: 2 })]]);
  expect(filter.saveAsColFilters.map(({ _field }) => _field)).toEqual(['CITY', 'DUE']);
});

it('hides the rows of a property list while the user types', async () => {
  openList('classic', 'PROPERTY');
  await openForm('CITY');
  const isShown = () => [...document.querySelectorAll('p')].map((row) => row.checkVisibility());
  await userEvent.keyboard('1.5');
  expect(isShown()).toEqual([true, false]);
  // The input of this form stops Enter itself, so the key never reaches the listener on the
  // container that submits other forms.
  await userEvent.keyboard('{Enter}');
  expect(loads).not.toHaveBeenCalled();
  await userEvent.click(page.getByRole('button', { name: 'Cancel' }));
  // Cancel searches for the empty text, which every value contains, so all rows come back.
  expect(isShown()).toEqual([true, true]);
});
