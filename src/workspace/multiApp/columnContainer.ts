/*
 * Shows the children of a container widget in columns, which are drawn by the class registered as
 * MULTI-COLUMN. The proportions are settled first, since the column class receives them in its
 * constructor together with the row. Loading the module registers ColumnContainer for each layout
 * in the table, which is how MultiApp finds it.
 */
import type { AppMVRegistry, WidgetInterface } from '#core/communication/appMVRegistry';
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import type { ChildColumns, ChildColumnsConfig } from '../contract/containers';
import type { ChildWidget } from '../widgets/widgetRecords';
import { MultiApp } from './multiApp';

const proportions: Record<string, number[]> = {
  STACK: [100],
  'TWO-COLUMN': [50, 50],
  'THREE-COL': [33, 33, 33],
};

/** Shows all children of a container widget at once, in columns. */
export class ColumnContainer extends Component implements WidgetInterface {
  commManager?: AppMVRegistry;
  declare layout: string;
  declare WIDGET_ID: string;
  declare CHILD_WIDGETS: ChildWidget[];
  parentElem?: Element;
  layoutProportion?: string;
  declare proportion: ChildColumnsConfig['proportion'];
  multiAppObj?: ChildColumns;

  override initialize(): void {
    // A configured text wins over the table and its parts stay strings: "20,30,50" gives ["20",
    // "30", "50"], while TWO-COLUMN alone gives [50, 50]. A layout without an entry gives an empty
    // list.
    this.proportion = this.layoutProportion
      ? this.layoutProportion.split(',')
      : (proportions[this.layout] ?? []);
    this.getMultiAppLayout();
  }

  getMultiAppLayout(): void {
    const row = document.createElement('div');
    row.className = 'row';
    row.dataset.itemId = this.WIDGET_ID;
    const block = document.createElement('div');
    block.dataset.appType = 'MULTI_APP';
    block.append(row);
    // As an item of this component, the block leaves the page when the component is destroyed.
    this.addItem(block);
    this.parentElem?.append(block);
    this.renderColumns(row);
  }

  private renderColumns(parentContainer: Element): void {
    const BindingColumns = VLCR.getCmp({
      COMP_TYPE: 'MULTI-COLUMN',
    });
    // Without a column class, the empty row stays and multiAppObj remains undefined.
    if (!BindingColumns) return;
    this.multiAppObj = new BindingColumns({ proportion: this.proportion, parentContainer });
    this.multiAppObj.renderMultiApps({
      CHILDAPPS: this.CHILD_WIDGETS,
      PARENTDATAWIDGETID: `${this.WIDGET_ID}---`,
      PARENTID: this.WIDGET_ID,
    });
  }
}

// A layout added to the table is registered without further code.
for (const LAYOUT of Object.keys(proportions)) {
  VLCR.registerCmp({ COMP_TYPE: 'MULTI_APP', LAYOUT }, ColumnContainer);
}
Object.assign(MultiApp, { multicol: ColumnContainer });
