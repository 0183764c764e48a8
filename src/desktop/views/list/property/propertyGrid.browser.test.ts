/*
 * Draws property lists in a browser and checks their cells, requests and events. `open` builds a
 * list through `openList`, and `testServer` answers within the call that asks it, so a test can
 * look at rows and requests at once. The hooks reset the server and destroy the renderer that the
 * last `openList` returned.
 */
import '../../../controls/columns/columns';
import '../../../toolkit/toolkit';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import type { MultiViewRenderer } from '../../renderer/renderer';
import type { ViewSettings } from '../../view';
import { openList } from '../panel/listFixture';
import { ListViewPanel } from '../panel/listViewPanel';
import { askTestServer, testServer } from '../panel/testServer';
import { PropertyGrid } from './propertyGrid';

askTestServer();

let renderer: MultiViewRenderer | undefined;

beforeEach(() => {
  const records = [
    { NO: 1, PARTICULARS: 'CITY', VALUE: 'Pune' },
    { NO: 2, PARTICULARS: 'AMT', VALUE: '<b>1200</b>' },
  ];
  Object.assign(testServer, { records, sent: [], isDown: false });
});

afterEach(() => renderer?.destroy());

function open(widget: object = {}) {
  // Both bundles have LBL_VALUE, and the one of the view wins, so the header is "What".
  // LBL_PARTICULARS comes from the framework. AMT has no text in the view's bundle, so its name
  // stays "AMT".
  VRB.addBundle('SHEET', { LBL_CITY: 'City', LBL_VALUE: 'What' });
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_PARTICULARS: 'Field', LBL_VALUE: 'Value' });
  const opened = openList(
    {
      FLD_VIEW_TYPE: 'PROPERTY',
      FLD_BUNDLE_KEY: 'SHEET',
      FLD_COLUMN_LIST: [{ FLD_COLUMN_ID: 'CITY' }, { FLD_COLUMN_ID: 'AMT' }],
    },
    widget,
  );
  renderer = opened.renderer;
  return opened.grid as PropertyGrid;
}

test('the names and values of a record fill the widget, and nothing else does', async () => {
  const { element } = open();
  // An element that isn't laid out has an `offsetWidth` of 0, so cells of the hidden columns CITY
  // and AMT would drop out here.
  const shown = (selector: string) =>
    [...element.querySelectorAll<HTMLElement>(selector)].filter(({ offsetWidth }) => offsetWidth);
  // The tags of the last value must appear as text. If they were parsed as markup, `textContent`
  // would be "1200".
  expect(shown('th, td').map(({ textContent }) => textContent)).toEqual([
    'Field',
    'What',
    'City',
    'Pune',
    'AMT',
    '<b>1200</b>',
  ]);
  // Rounding to steps of 20 pixels allows some play: widths from 290 to 309 all give 15.
  const widths = () => shown('th').map(({ offsetWidth }) => Math.round(offsetWidth / 20));
  await expect.poll(widths).toEqual([15, 15]);
});

test('each refresh sends what the widget adds now, and skips what the server has kept', () => {
  let orderNo = 0;
  const grid = open({
    extraParamsHandler: (fields: object) => {
      orderNo += 1;
      return { ...fields, orderNo };
    },
  });
  grid.reloadData();
  grid.store.load();
  // The handler counts its calls, so 1, 2, 3 proves one call per request. REFRESH_DATA goes out
  // with `reloadData` alone and doesn't stick to the next load.
  const seen = testServer.sent.map((fields) => [fields.orderNo, fields.REFRESH_DATA]);
  expect(seen).toEqual([
    [1, undefined],
    [2, 'Y'],
    [3, undefined],
  ]);
  expect(grid.getPrintData()).toMatchObject({ orderNo: 3, WIDGET_ID: 'L1' });
});

test('the actions for the cells of a sheet are plug-ins of its grid', () => {
  const init = vi.fn();
  const panel = new ListViewPanel({
    widgetId: 'L1',
    viewConf: { VIEW_MD: { VIEW_ID: 'V1', FLD_VIEW_TYPE: 'PROPERTY' } },
    mvConf: { itemId: 'L1' },
    cellActions: [{ init }],
  } as unknown as ViewSettings);
  expect(init).toHaveBeenCalledExactlyOnceWith(panel.grid);
  panel.destroy();
});

test('the creator of a sheet hears of each load, also of one that fails', () => {
  ({ renderer } = openList({ FLD_VIEW_TYPE: 'PROPERTY' }));
  const loadHandler = vi.fn();
  const sheet = new PropertyGrid({ id: 'S__GRID', scrollNotRequired: true, loadHandler });
  sheet.render(document.body);
  sheet.loadStore();
  testServer.isDown = true;
  sheet.reload();
  expect(loadHandler).toHaveBeenCalledTimes(2);
  sheet.destroy();
});
