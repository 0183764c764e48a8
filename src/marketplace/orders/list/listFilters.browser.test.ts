/*
 * Checks which filters and page the order list asks for after a return, a search or a change of
 * stage. The stage and page live in the session storage, while the filters sit in a hook
 * registered for the widget. Each test sets the storage, calls one of the functions and reads the
 * hook's result.
 */
import { beforeEach, expect, it } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { setGlobal } from '../../common/session/sessionValues';
import { searchOrders } from '../controls/searchOrders';
import { filterByStage, returnToList, setFirstHook } from './listFilters';

/**
 * Runs the registered hook as a request would, and gives `undefined` if there is none.
 */
const ask = () => VWEH.getHandler('ORDERS_APP', VWEC.EXTRA_PARAMS_HDLR)?.({});

beforeEach(() => {
  sessionStorage.clear();
  // The registry outlives a test, and `setFirstHook` does nothing while a hook is left in it.
  VWEH.unregisterHandler('ORDERS_APP', VWEC.EXTRA_PARAMS_HDLR);
});

it('the list opens where the user has left it, unless a screen wants something else', () => {
  setGlobal('wfStage', 'OrderPaid');
  setGlobal('orderListing_pageNo', 3);
  setFirstHook('ORDERS_APP');
  const filters = {
    COLUMN_COUNT: 2,
    FILTER1_FIELD: 'offering_type',
    FILTER1_VALUE_TXT: 'goods',
    FILTER2_FIELD: 'wfStage',
    FILTER2_VALUE_TXT: 'OrderPaid',
  };
  // The page was saved as the number 3 but comes back as text.
  expect(ask()).toMatchObject({ ...filters, currentPage: '3' });

  VWEH.registerHandler('ORDERS_APP', VWEC.EXTRA_PARAMS_HDLR, () => 'other');
  setFirstHook('ORDERS_APP');
  expect(ask()).toBe('other');
});

it('a search looks at all stages, and so does the list from then on', () => {
  setGlobal('wfStage', 'OrderPaid');
  setGlobal('orderListing_pageNo', 3);
  searchOrders(' CN ');
  expect(ask()).toMatchObject({ COLUMN_COUNT: 2, FILTER1_VALUE_TXT: 'CN' });
  returnToList('ORDERS_APP');
  const request = ask();
  // The search has dropped the saved stage, so only the filter for the offering is left.
  expect(request).toMatchObject({ COLUMN_COUNT: 1, FILTER1_VALUE_TXT: 'goods' });
  expect(request).not.toHaveProperty('currentPage');
});

it('another stage begins with its first page, also at the next start', () => {
  setGlobal('orderListing_pageNo', 3);
  // `filterByStage` goes up two parents from the stage, here to the header, and takes the value of
  // the first drop-down in it as the list's id.
  document.body.innerHTML = `
    <header><select><option>ORDERS_APP</option></select>
    <label><select id="stage"><option>OrderAccepted</option></select></label></header>`;
  filterByStage(document.querySelector('#stage') as HTMLSelectElement);
  expect(ask()).toMatchObject({ FILTER1_VALUE_TXT: 'OrderAccepted', FILTER2_VALUE_TXT: 'goods' });
  // Imitates a new start: the hook is gone, and only the session storage still tells what was
  // chosen.
  VWEH.unregisterHandler('ORDERS_APP', VWEC.EXTRA_PARAMS_HDLR);
  setFirstHook('ORDERS_APP');
  expect(ask()).not.toHaveProperty('currentPage');
});
