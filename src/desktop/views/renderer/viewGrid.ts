import type { Component } from '../../toolkit/base/component';
import type { Row } from '../../toolkit/data/row';
import type { Store } from '../../toolkit/data/store';

/** A column of a grid, as far as the events of a widget depend on it. */
export interface GridColumn {
  xtype?: string;
  dataIndex?: string;
  disable?: boolean;
}

export interface GridColumns {
  columnAt(position: number): GridColumn | undefined;
}

/** The events of a widget come from a grid that offers this. */
export interface ViewGrid extends Component {
  /** Is the model of the columns that a narrow grid shows. */
  expandcm?: GridColumns;
  getStore(): Store;
  getColumnModel(): GridColumns;
  getView(): { isResponsiveGrid?: boolean };
  getSelectionModel(): { getSelected(): Row | undefined; getSelectedIndex(): number };
}
