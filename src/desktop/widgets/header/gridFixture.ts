/*
 * Supplies a grid and a chart with which tests can drive a widget header without a server.
 * `showOrders` registers both as views, and the store of the grid notes the fields of each load in
 * a shared list instead of requesting records. Nothing here empties that list, so entries of
 * earlier tests in the same file remain.
 */
import { beforeAll, vi } from 'vitest';
import type { RequestParams } from '#core/server/requestConfig';
import { Component } from '../../toolkit/base/component';
import { Store } from '../../toolkit/data/store';
import { ColumnModel } from '../../toolkit/grid/columnModel';
import { GridPanel } from '../../toolkit/grid/gridPanel';
import { Panel } from '../../toolkit/panel/panel';
import { registerView } from '../../views/registerView';
import type { ViewSettings } from '../../views/view';
import { gridIdOf } from './headerId';

/** The fields of each load. */
export const loads: RequestParams[] = [];

class LoadedStore extends Store {
  declare baseParams: RequestParams;

  override load(): boolean {
    // Copies the fields, since `loadWith` keeps changing the same object and would alter the
    // entries already noted.
    loads.push({ ...this.baseParams });
    return true;
  }
}

/** A grid of orders with a plug-in for its filters. */
export class OrderGrid extends GridPanel {
  /**
   * Spies under the first of the two names by which the header looks for the plug-in.
   */
  filters = {
    permanentState: vi.fn(),
    deleteOldFilters: vi.fn(),
    clearFilters: vi.fn(),
    clearFilterValues: vi.fn(),
  };

  constructor(id: string) {
    const store = new LoadedStore({
      data: [{ NO: 'N-001' }],
      sortInfo: { field: 'NO', direction: 'DESC' },
    });
    store.baseParams = {
      PRODUCT_NAME: 'ORDERS',
      INPUT_SUB_PRODUCT: 'SUB',
      INPUT_FUNCTION_CODE: 'FN',
    };
    super({ id, store, cm: new ColumnModel([{ id: 'NO', dataIndex: 'NO' }]) });
    this.xtype = 'paginggrid';
  }

  isDataAvailable(): boolean {
    return this.getStore().getCount() > 0;
  }

  override getState(): object {
    return { _colProperties: [{ _id: 'NO', _hidden: 'N', _dataindex: 'NO', _position: 1 }] };
  }
}

/** A chart that draws nothing, and counts its loads. */
class PlainChart extends Component {
  /**
   * A test can change this. With "gridview", for example, the export treats the chart as a list.
   */
  content = '<svg></svg>';

  constructor(_settings: ViewSettings) {
    super({ html: 'chart', cls: 'shown-view' });
  }

  isChartAvailable = () => true;
  getExportContent = () => this.content;
}

class OrderView extends Panel {
  constructor({ widgetId }: ViewSettings) {
    // The header searches for its grid by exactly this id, so another one would leave it without a
    // grid.
    super({ header: false, items: [new OrderGrid(gridIdOf(widgetId))] });
  }
}

/** Registers the grid of orders and the plain chart as views for the tests of a file. */
export const showOrders = () =>
  beforeAll(() => {
    registerView('CHART', PlainChart);
    registerView('CLASSIC_GRID', OrderView);
  });
