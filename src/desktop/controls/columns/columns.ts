// Imports all types of columns, since settings name them by their type.

import { ActionColumn } from '../../toolkit/grid/actionColumn';
import { registerColumnType } from '../../toolkit/grid/column';
import { ux } from '../../ux';
import './amountColumn';
import './bundleColumns';
import './columnModels';
import './columns.css';
import './dateColumns';
import './markColumns';
import './propertyValueColumn';
import './templateColumn';
import './textColumns';

declare global {
  interface VqUx {
    ContextColumn: typeof ContextColumn;
  }
}

/** Shows icons that open something for a record. A click on one doesn't count as a click on the cell. */
class ContextColumn extends ActionColumn {}

registerColumnType('contextcolumn', ContextColumn);
ux.ContextColumn = ContextColumn;
