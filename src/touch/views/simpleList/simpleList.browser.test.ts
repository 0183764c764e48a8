/*
 * Runs the plain list in a browser, from the server's answer to the tap on a row. Before each test
 * the date format, the texts, the menus and the handler of the view V1 are set anew, since they
 * live in shared objects. The main test compares what a row shows with what the handler receives.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { QCCHF } from '#core/registries/handlerRegistries';
import { VRB } from '#core/texts/resourceBundle';
import { preferences } from '#metadata/preferences/preferences';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { viewsModel } from '../../menus/viewsModel';
import { answerData, requestsSent, showView } from '../viewFixture';
import { SimpleList } from './simpleList';

const view: ViewMetadata = {
  VIEW_ID: 'V1',
  FLD_VIEW_TYPE: 'CLASSIC_GRID',
  FLD_BUNDLE_KEY: 'B1',
  FLD_COLUMN_LIST: [
    { FLD_COLUMN_ID: 'NO', FLD_VISIBLE_IND: 'Y' },
    { FLD_COLUMN_ID: 'AMT', FLD_VISIBLE_IND: 'Y', FLD_DATA_TYPE: 'float' },
    { FLD_COLUMN_ID: 'DUE', FLD_VISIBLE_IND: 'Y', FLD_DATA_TYPE: 'date', FLD_HIDDEN_IND: 'Y' },
  ],
};

/**
 * The request format puts the day first and the preference set below the month, so 05/06 turns
 * into 06/05. The amount gains its second decimal, and the markup in NO must appear as plain text.
 */
const record = { NO: '<i>1</i>', AMT: '1,000.5', DUE: '05/06/2026' };
const shown = { NO: '<i>1</i>', AMT: '1,000.50', DUE: '06/05/2026' };

const find = (selector: string) => document.querySelector(selector) as HTMLElement;
const processCellClick = vi.fn();
/**
 * Counts how often a handler is constructed.
 */
const instances = vi.fn();

beforeEach(() => {
  preferences.setDateFormatJson({
    datePositionOne: 'MM',
    dateSeparatorOne: '/',
    datePositionTwo: 'dd',
    dateSeparatorTwo: '/',
    datePositionThree: 'yyyy',
  });
  VRB.addBundle('B1', { LBL_NO: 'Number' });
  // A menu taken over in one run would otherwise still be there in the next, and its rows would
  // have links.
  viewsModel.contextList = Object.create(null);
  processCellClick.mockClear();
  instances.mockClear();
  class Handler {
    processCellClick = processCellClick;
    constructor() {
      instances();
    }
  }
  QCCHF.registerHandler('V1', Handler as never);
});

it.each([false, true])('a tap hands over the record as shown, with a menu: %s', async (hasMenu) => {
  const menu = { VIEW_MD: view, CONTEXT_MENU_LIST: hasMenu ? [{ child_nodes: [] }] : [] };
  viewsModel.takeMetadata(new WidgetMetadata(menu));
  // The record under test is the second one, so a tap that used the wrong index would hand over NO
  // 0.
  await answerData({ records: [{ NO: '0' }, record] });
  showView(SimpleList, view, {
    extraParamsHandler: (request: object) => ({ ...request, FROM: 'HANDLER' }),
  });
  await expect.poll(() => document.querySelectorAll('li').length).toBe(2);
  const row = find('li:last-child');
  expect(row.hasAttribute('item_id')).toBe(hasMenu);
  expect(row.querySelector('a')?.getAttribute('column_id')).toBe(hasMenu ? '1' : undefined);
  expect(row.querySelector('.vqlistviewli_col1')?.textContent).toBe('Number');
  const values = [...row.querySelectorAll('.li-data')];
  expect(values.map(({ textContent }) => textContent)).toEqual(Object.values(shown));
  // DUE is hidden, but its line is still drawn, and its value still gets formatted.
  expect(values.at(-1)?.checkVisibility()).toBe(false);
  expect((await requestsSent())[0]).toMatchObject({ FROM: 'HANDLER', VIEW_ID: 'V1' });

  await userEvent.click(row);
  await userEvent.click(row);
  expect(processCellClick.mock.lastCall).toEqual(['', '', expect.any(Object), { data: shown }]);
  // Two taps make two handlers: no instance is kept between them.
  expect(instances).toHaveBeenCalledTimes(2);
  expect(location.hash).toBe('');
});

it('what is no amount shows as it came', async () => {
  await answerData({ records: [{ NO: '1', AMT: 'on request &amp; soon' }] });
  const { host } = showView(SimpleList, view);
  await expect
    .poll(() => host.querySelectorAll('.li-data')[1]?.textContent)
    .toBe('on request & soon');
});

it('without records, the list says so', async () => {
  VRB.addBundle('framework', { NO_DATA_MSG: 'No orders' });
  await answerData({ records: [] });
  const { host } = showView(SimpleList, view);
  await expect.poll(() => host.textContent).toBe('No orders');
});
