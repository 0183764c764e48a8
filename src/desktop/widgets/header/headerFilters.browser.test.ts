/*
 * Checks in a browser how date ranges, filters, currencies and saved views change what a header
 * requests and shows. The grid fixture notes the parameters of each load in the shared list loads,
 * which is emptied before each test, so loads[0] is the first load that the test itself causes.
 * The open helper also replaces the header's refresh, which lets a test count reloads of views
 * without a grid. Session storage is cleared after each test, so that nothing kept there reaches
 * the next one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { datePreferences } from '#core/dates/datePreferences';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { preferences } from '#metadata/preferences/preferences';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { stateStore } from '../../toolkit/state/stateStore';
import type { RendererSettings } from '../../views/view';
import '../../windows/dialog';
import { QMM } from '../multiView/multiViewModel';
import { loads, type OrderGrid, showOrders } from './gridFixture';
import { openHeader, type Stage, shownViews, showPlainViews } from './headerFixture';

let stage: Stage;

showPlainViews();
showOrders();

const open = (md: Partial<ViewMetadata> = {}, widget = {}) => {
  // md comes last, so a test can ask for the type EMPTY; the grid is then missing, whatever the
  // cast below says.
  stage = openHeader({ md: { FLD_VIEW_TYPE: 'CLASSIC_GRID', ...md }, widget });
  const { header } = stage;
  const refresh = vi.spyOn(header, 'refresh').mockReturnValue();
  return { header, refresh, grid: header.getGridCmp() as unknown as OrderGrid };
};

/**
 * A range as the user's choice hands it over, with the day before the month.
 */
const february = {
  FILTER_RADIO2: 'Y',
  FILTER_FROMDATE: '01/02/2026',
  FILTER_TODATE: '28/02/2026',
  COLUMN_ID: 'DUE',
};

/**
 * The same range as it goes into a request, where COLUMN_ID has become FILTER_DATE_FIELD.
 */
const rangeOfFebruary = {
  FILTER_DATE_FIELD: 'DUE',
  FILTER_DATE_CONSTRAINT: 'range',
  FILTER_DATE_VALUE_DATE: '01/02/2026',
  FILTER_DATE_VALUE_DATE2: '28/02/2026',
};

beforeEach(() => {
  // The list is emptied in place, because an import can't be assigned and the fixture goes on
  // adding to the same array.
  loads.length = 0;
  VRB.addBundle('texts', { LBL_ALL: 'All', LBL_UPDATE_PREFS: 'Update' });
});

afterEach(() => {
  stage.frame.destroy();
  sessionStorage.clear();
  vi.restoreAllMocks();
});

test("a grid loads with a range in the user's format until it is cleared, and never with an impossible day", () => {
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  // With this format the first of February, 01/02/2026, has to be sent as 02-01-2026.
  vi.spyOn(datePreferences, 'getDateFormat').mockReturnValue('m-d-Y');
  const asked = {
    ...rangeOfFebruary,
    FILTER_DATE_VALUE_DATE: '02-01-2026',
    FILTER_DATE_VALUE_DATE2: '02-28-2026',
  };
  const { header, grid } = open();
  header.applyDateFilter(february, true);
  expect(loads).toEqual([expect.objectContaining(asked)]);
  expect(grid.filters.permanentState).toHaveBeenLastCalledWith(expect.objectContaining(asked));
  // The grid now holds the range itself, so the header keeps nothing for later requests.
  expect(header.dateFilters).toEqual({});
  header.applyDateFilter({ ...february, FILTER_TODATE: '31/02/2026' }, true);
  // 31 February causes one logged error and no second load.
  expect([loads.length, error.mock.calls.length]).toEqual([1, 1]);
  header.clearDateFilter(true);
  // Only the fields that the grid sends anyway are left, with no trace of the range.
  expect(loads[1]).toEqual({
    PRODUCT_NAME: 'ORDERS',
    INPUT_SUB_PRODUCT: 'SUB',
    INPUT_FUNCTION_CODE: 'FN',
  });
});

test('the next view shows the days that the user has chosen, until the range is cleared', () => {
  const { header, grid } = open();
  header.applyDateFilter(february, true);
  header.switchPreference('SYSTEM');
  // Switching to the view already on show still draws a new grid, which starts without the old
  // one's filters.
  expect(header.getGridCmp()).not.toBe(grid);
  // The header now supplies the range, since the new grid hasn't loaded with it.
  expect(header.alterReqParams({})).toMatchObject(rangeOfFebruary);
  header.clearDateFilter(true);
  header.switchPreference('SYSTEM');
  expect(header.alterReqParams({})).toEqual({});
});

test('the same widget in a window knows the range that the user has chosen on the page', () => {
  const { header } = open();
  const rangeInWindow = () => {
    // This second header isn't kept in stage, so its frame is destroyed at once. The chosen range
    // can still be read from the header afterwards.
    const { header: copy, frame } = openHeader({ md: { FLD_VIEW_TYPE: 'EMPTY' } });
    frame.destroy();
    return copy.getChosenRange();
  };
  header.applyDateFilter(february, false);
  // A range applied without a reload isn't passed on to the other header.
  expect(rangeInWindow()).toBeUndefined();
  header.applyDateFilter(february, true);
  expect(rangeInWindow()).toEqual(february);
  header.clearDateFilter(true);
  // A cleared range reads as an empty object, unlike the undefined above for a range that was
  // never chosen.
  expect(rangeInWindow()).toEqual({});
});

test('a range without a reload, or for a view without a grid, goes with the next request', () => {
  const { header, refresh } = open({ FLD_VIEW_TYPE: 'EMPTY' });
  header.applyDateFilter(february, false);
  // Fields that the request already has, here A, stay beside the range.
  expect(header.alterReqParams({ A: 1 })).toMatchObject({ A: 1, ...rangeOfFebruary });
  expect(refresh).not.toHaveBeenCalled();
  header.applyDateFilter(february, true);
  expect(header.alterReqParams({})).toMatchObject(rangeOfFebruary);
  header.clearDateFilter(true);
  expect(header.alterReqParams({})).toEqual({});
  // One refresh comes from applying with a reload and one from clearing; the first call, with
  // false, caused none.
  expect(refresh).toHaveBeenCalledTimes(2);
});

test('a filter from a tree replaces earlier ones, and can be cleared', () => {
  const { header, grid } = open();
  // Two filters and their helper fields, of which none may survive. KEPT isn't a filter and has to
  // stay.
  const old = { FILTER1_FIELD: 'A', FILTER2_FIELD: 'B', COLUMN_COUNT: 2, IS_FILTER_FORM: true };
  Object.assign(grid.getStore(), { baseParams: { ...old, KEPT: 'yes' } });
  header.applyFilterFromTree('Pune', 'CITY');
  expect(loads[0]).toMatchObject({
    KEPT: 'yes',
    FILTER1_FIELD: 'CITY',
    FILTER1_CONSTRAINT: 'contains',
    FILTER1_VALUE_TXT: 'Pune',
    COLUMN_COUNT: 1,
  });
  expect(loads[0]).not.toHaveProperty('FILTER2_FIELD');
  header.clearFilters();
  expect(loads[1]).toEqual({ KEPT: 'yes' });
  expect(grid.filters.permanentState).toHaveBeenLastCalledWith();
  expect(grid.filters.clearFilterValues).toHaveBeenCalledOnce();
  header.clearFilters();
  // The second call finds nothing to clear and so doesn't load again.
  expect(loads).toHaveLength(2);
});

// The last column lists the calls of setCurrency with their arguments: [['']] is one call with an
// empty text, [[]] one call without arguments, and [] no call. The rate card 'null' is a text and
// counts as none.
test.each<[string, string | null, Partial<ViewMetadata>, unknown[][]]>([
  ['the one of the view', 'R1', { ADDN_PREFS: [{ PREF_REF_CCY: 'EUR' }] }, [['EUR']]],
  ['none that the view names', 'R1', { ADDN_PREFS: '' }, [['']]],
  ['nothing without a rate card', 'null', { ADDN_PREFS: [{ PREF_REF_CCY: 'EUR' }] }, [[]]],
  ['no call for other views', 'R1', { FLD_EQCCY_EXIST_IND: 'N' }, []],
])('the frame is given a currency: %s', (_, rateCard, md, expected) => {
  vi.spyOn(preferences, 'getRateCard').mockReturnValue(rateCard);
  const { header } = open({ FLD_EQCCY_EXIST_IND: 'Y', ...md });
  // The mocks are added after opening, so calls made while the header was built aren't counted.
  const frame = Object.assign(stage.frame, { setCurrency: vi.fn(), showCurrencyInd: vi.fn() });
  header.setCurrency();
  header.showCurrencyInd();
  expect(frame.setCurrency.mock.calls).toEqual(expected);
  expect(frame.showCurrencyInd).toHaveBeenCalledWith(md.FLD_EQCCY_EXIST_IND !== 'N');
});

test('the frame names the currency in which a list opens, or in which its header shows the amounts', () => {
  vi.spyOn(preferences, 'getRateCard').mockReturnValue('R1');
  vi.spyOn(preferences, 'getEquivalentCurrency').mockReturnValue('INR');
  const { header } = open({ FLD_EQCCY_EXIST_IND: 'Y' });
  const frame = Object.assign(stage.frame, { setCurrency: vi.fn() });
  const { renderer } = header.getSelectedPanel() as unknown as { renderer: RendererSettings };
  renderer.ccySelectHandler('W1_SYSTEM', 'USD');
  expect([frame.setCurrency.mock.calls, header.ccyViewMap]).toEqual([
    [['USD']],
    { W1_SYSTEM: 'USD' },
  ]);
  // The view has no amounts in the new currency yet.
  renderer.ccySelectHandler('W1_SYSTEM');
  // Without a currency the map falls back to the user's INR, while the frame gets an empty text,
  // because the metadata names none.
  expect([frame.setCurrency.mock.lastCall, header.ccyViewMap]).toEqual([
    [''],
    { W1_SYSTEM: 'INR' },
  ]);
});

test('a currency that the user picks goes with each load, and into exports', () => {
  vi.spyOn(preferences, 'getRateCard').mockReturnValue('R1');
  const { header } = open();
  header.onCurrChange('USD');
  // The load carries the rate card beside the currency, and the map that exports read is filled by
  // the same call.
  expect(loads[0]).toMatchObject({ CURRENCY_CD: 'USD', RATECARD: 'R1' });
  expect(header.ccyViewMap).toEqual({ W1_SYSTEM: 'USD' });
});

test('the dialog for saved views opens for each action, but not to update a view of the system', () => {
  const asked: object[] = [];
  const before = vq.view;
  const widgetPreference = class {
    constructor({ mvh, ...settings }: { mvh: unknown }) {
      // The header is declared further down, which works because the constructor runs only once
      // savePreference is called.
      asked.push({ ...settings, hasHeader: mvh === header });
    }
  };
  vq.view = { ...before, widgetPreference } as typeof vq.view;
  const { header } = open();
  header.savePreference();
  header.updatePreference('MINE');
  header.removePreference('SYSTEM');
  header.updatePreference('SYSTEM');
  // Put back by hand, since restoring mocks covers spies and not a plain assignment.
  vq.view = before;
  // The fourth call is absent: updating SYSTEM shows a message instead, though removing SYSTEM
  // does reach the dialog.
  expect(asked).toEqual([
    { prefAction: 'PREF_SAVE_ACTION', hasHeader: true },
    { prefAction: 'PREF_UPDATE_ACTION', viewId: 'MINE', hasHeader: true },
    { prefAction: 'PREF_DELETE_ACTION', viewId: 'SYSTEM', hasHeader: true },
  ]);
  const dialog = document.querySelector<HTMLElement>('dialog.x-window');
  expect(dialog?.textContent).toContain('Update');
  // The message is answered here so that it doesn't stay open for the next test.
  dialog?.querySelector<HTMLElement>('.dialogBtnOk')?.click();
});

test('a saved view that has changed is drawn anew, without what the grid had kept', () => {
  const { header, grid } = open();
  // This stands for what a grid stores under its id; a redraw that left it would bring the old
  // order back.
  stateStore.set(grid.id, { sort: 'NO' });
  header.switchPreference('SYSTEM');
  expect(grid.isDestroyed).toBe(true);
  expect(stateStore.get(grid.id)).toBeUndefined();
  const drawn = header.getGridCmp();
  header.setViewToViewSelector('SYSTEM');
  // Choosing the view already on show keeps the same grid, whereas switchPreference above drew a
  // new one.
  expect(header.getGridCmp()).toBe(drawn);
  expect(shownViews()).toEqual([]);
});

test('going back to the view on show before another one has come leaves it as it is', () => {
  // The request for MINE is never answered, so SYSTEM is still on show when the user goes back.
  vi.spyOn(QMM, 'initAjaxReq').mockReturnValue();
  const { header, grid } = open();
  header.switchPreference('MINE');
  header.setViewToViewSelector('SYSTEM');
  expect(header.getGridCmp()).toBe(grid);
});
