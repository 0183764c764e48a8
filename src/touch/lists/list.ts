import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { UtilityView } from '../views/utilityView';
import { hasDateFilterForm } from '../widgets/clearContent';
import { ListUtility } from './listUtility';
import type { ListTable } from './view/listTable';

/** A table, or the rows that a template draws, which have no columns to filter by. */
type Drawing = Pick<ListTable, 'store'> & Partial<ListTable>;

/** The list of a widget. Its utility builds the table that the operations here work on. */
export class List extends UtilityView<Drawing> {
  widgetMD?: WidgetRecord;
  widgetConfig?: WidgetRecord;
  /** True until the widget has a date filter of its own. */
  declare dateFilterRequired: boolean;
  /** Later pages come below the earlier ones, and don't replace them. */
  declare accumulate: boolean;

  protected override start(): void {
    this.widgetConfig = this.widgetMD;
    this.dateFilterRequired = !hasDateFilterForm(this.appendTO);
    this.accumulate = true;
    super.start();
  }

  get store() {
    return this.drawing?.store;
  }

  getSelectedData(): object[] {
    return this.store?.getSelectedData() ?? [];
  }

  createColumnFilter(): void {
    this.drawing?.createColumnFilter?.();
  }

  filterByColumn(): void {
    this.drawing?.filterByColumn?.();
  }
}

for (const COMP_TYPE of ['LIST', 'PAGING', 'ADVGROUP', 'PROPERTY'] as const) {
  VLCR.registerCmp({ COMP_TYPE }, List);
}
publish('vq.lib.List', List);
publish('vq.lib.List.utility', ListUtility);
