import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { bundleText } from '#core/texts/bundleText';
import { frameworkText } from '#core/texts/frameworkText';
import { preferences } from '#metadata/preferences/preferences';
import { registerType } from '../../../toolkit/base/component';
import type { Row } from '../../../toolkit/data/row';
import type { LoadOptions } from '../../../toolkit/data/store';
import { registerView } from '../../registerView';
import { ListGrid } from '../grid/listGrid';
import type { ListGridSettings } from '../grid/listGridTypes';
import { ListViewPanel } from '../panel/listViewPanel';
import './propertyGrid.css';

interface PropertyGridSettings extends ListGridSettings {
  /** True if the grid is as high as its rows, and doesn't scroll. */
  scrollNotRequired?: boolean;
  /** Plug-ins of the grid, which act on its cells. */
  cellActions?: ListGridSettings['plugins'];
  /** Runs after each load, also after one that has failed, with the arguments of its event. */
  loadHandler?(...given: unknown[]): void;
}

const shownColumns = ['PARTICULARS', 'VALUE'];

/** Shows one record, with the names of its fields in one column and their values in the other. */
export class PropertyGrid extends ListGrid {
  cellActions?: PropertyGridSettings['cellActions'];
  loadHandler?: PropertyGridSettings['loadHandler'];
  /** The fields of the request for the records on show. */
  declare private request: RequestParams;

  constructor(settings: PropertyGridSettings) {
    super(settings);
  }

  protected override derive(settings: PropertyGridSettings): object {
    const { scrollNotRequired: autoHeight } = settings;
    const { cls, ...defaults } = super.derive(settings) as { cls?: string };
    return {
      ...defaults,
      cls: autoHeight ? `${cls} vq-whole-list` : cls,
      autoHeight,
      hasHeaderMenu: false,
      movesColumns: false,
      striped: true,
      hasColumnLines: true,
      growsByScrolling: false,
      stateful: false,
      tellsDrawing: false,
      settling: 0,
    };
  }

  override initComponent(): void {
    this.plugins = [...(this.plugins ?? []), ...(this.cellActions ?? [])];
    super.initComponent();
    this.request = {};
    this.selectedCcy = preferences.getEquivalentCurrency();
    for (const column of this.cm.columns) column.hidden = !shownColumns.includes(column.id);
    const { store, view } = this;
    this.listen(store, 'loadstart', () => view.showEmptyText(frameworkText('LOADING')));
    this.listen(store, 'load', (_store, rows: Row[], { params = {} }: LoadOptions) => {
      this.request = params;
      for (const row of rows) this.nameField(row);
    });
    for (const event of ['load', 'loadexception']) {
      this.listen(store, event, (...given) => void this.loadHandler?.(...given));
    }
  }

  override getPrintData(): RequestParams {
    return this.request;
  }

  /** Sets the name of a field. Without a text of its own, it keeps the name from the server. */
  private nameField(row: Row): void {
    const { PARTICULARS } = row.data;
    const name = bundleText(this.bundle, `LBL_${PARTICULARS}`);
    if (!name) return;
    row.data.PARTICULARS = name;
    row.commit();
  }
}

registerType('propertygrid', PropertyGrid);
registerView('PROPERTY', ListViewPanel);
publish('vq.listview.propertygrid', PropertyGrid);
