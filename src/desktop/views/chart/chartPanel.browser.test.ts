/*
 * Runs a chart panel inside a rendered widget, with prepared answers in place of the server.
 * Before each test a fresh market gets the city records as its answer to the initial data request.
 * The start function then builds the widget and the chart, and returns probes for the drawing.
 * Since data arrives after rendering, the tests await drawn before they measure, switch or export
 * anything.
 */
import 'templates:ext_UITEMPLATES';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import '#kit/charts/adapter/chartComponent';
import { findChart } from '#kit/charts/chartRenderer';
import { cities, xColumn, yColumn } from '#kit/charts/fixtures';
import '#kit/templateHelpers/helpers';
import { type Market, openMarket } from '#test/market/market';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import type { ViewSettings } from '../view';
import { ChartPanel } from './chartPanel';

const dataRequest = { INPUT_ACTION: 'INIT_DATA_ACTION' };

let market: Market;
beforeEach(async () => {
  market = await openMarket();
  // Has to be in place before start renders the panel, because rendering creates the engine that
  // asks for the data.
  await market.answer(dataRequest, { json: { response: { value: { ALL_RECORDS: cities } } } });
});

/** Opens the chart in a widget of this height. */
function start(height = 260) {
  const VIEW_MD = {
    VIEW_ID: 'V1',
    FLD_VIEW_TYPE: 'CHART',
    FLD_CHART_TYPE: 'COLUMN2D',
    FLD_COLUMN_LIST: [xColumn('CITY'), yColumn('AMT')],
  };
  const filters = { FILTER1_VALUE_TXT: 'Pune' };
  // A plain panel stands in for the widget. Its extraParamsHandler supplies FROM_CODE through the
  // chart's event function, while the filters come in through alterReqParams, so the request shows
  // whether both ways work.
  const mvConf = Object.assign(new Panel({ itemId: 'W1', layout: 'fit', height, width: 400 }), {
    extraParamsHandler: (fields: RequestParams) => ({ ...fields, FROM_CODE: 'Y' }),
  });
  const panel = new ChartPanel({
    widgetId: 'W1',
    viewConf: { VIEW_MD },
    mvConf,
    mvh: { alterReqParams: (fields: RequestParams) => Object.assign(fields, filters) },
  } as unknown as ViewSettings);
  mvConf.add(panel);
  mvConf.render(document.body);
  onTestFinished(() => mvConf.destroy());
  const drawing = () => panel.element.querySelector('svg');
  // Polls for the records first and then for the svg, as either may still be absent just after
  // rendering.
  const drawn = () => expect.poll(() => panel.isChartAvailable() && drawing()).toBeTruthy();
  return { mvConf, panel, drawing, drawn };
}

test('a chart asks with the filters of its widget, fills it, and follows its size', async () => {
  const { mvConf, panel, drawing, drawn } = start();
  expect(panel.isDataAvailable()).toBe(false);
  await drawn();
  const [request] = await market.requests(dataRequest);
  expect(request?.fields).toMatchObject({
    FILTER1_VALUE_TXT: 'Pune',
    FROM_CODE: 'Y',
    VIEW_ID: 'V1',
  });
  expect(panel.getStore().baseParams).toMatchObject({ INPUT_SUB_PRODUCT: 'VARNEL' });
  expect(drawing()?.clientHeight).toBe(260);
  mvConf.setHeight(400);
  await expect.poll(() => drawing()?.clientHeight).toBe(400);
  // Equal to the new height of 400, so the content doesn't overflow and no scrollbar is needed.
  expect(panel.element.scrollHeight).toBe(400);
});

test('a chart turns into a table and into another type, and leaves nothing behind', async () => {
  const onSwitch = vi.fn();
  VWEH.registerHandler('W1', VWEC.SWITCH_CHART_CHANGE, onSwitch);
  onTestFinished(() => VWEH.unregisterHandler('W1', VWEC.SWITCH_CHART_CHANGE));
  const { mvConf, panel, drawn } = start();
  await drawn();
  panel.switchChart({ isChartTypeBeingChanged: true, switchChartTo: 'PIE2D' });
  expect(findChart('V1_W1_CHART')?.getType()).toBe('PIE2D');
  // ChartPanel calls the registered handler itself for this event, in addition to raising it on
  // the widget. A count of one shows that the handler isn't reached by both ways.
  expect(onSwitch).toHaveBeenCalledOnce();
  // The drawn chart is disposed of before the table takes its place in the same element.
  panel.disposeAvailable();
  panel.loadGrid();
  await expect.poll(() => panel.element.querySelectorAll('tbody tr').length).toBe(cities.length);
  expect(panel.getExportContent()).toBe('gridview');
  panel.reloadData();
  await drawn();
  mvConf.destroy();
  // The chart is looked up in a registry outside the panel, so an entry would outlive the widget
  // if destroying the panel didn't also destroy the engine.
  expect(findChart('V1_W1_CHART')).toBeUndefined();
});
