import { publish } from '#core/registries/publish';
import { registerType } from '../../../toolkit/base/component';
import { registerView } from '../../registerView';
import { ListGrid } from '../grid/listGrid';
import type { ListGridSettings } from '../grid/listGridTypes';
import { ListViewPanel } from '../panel/listViewPanel';
import type { GridStore, GridStoreSettings } from '../store/gridStore';
import { GroupGridView } from './groupGridView';

/** Shows all records of a widget at once, in groups by the values of one column. */
export class GroupGrid extends ListGrid {
  /** The field by which the rows are grouped. */
  groupingField?: string;
  /** True if the first group is open after each load. */
  expandFirstRow?: boolean;
  /** True if groups are open until the user closes them. */
  expandsAll?: boolean;

  protected override derive(settings: ListGridSettings): object {
    return {
      ...super.derive(settings),
      growsByScrolling: false,
      viewSettings: { fitting: { spare: 10 } },
    };
  }

  override initComponent(): void {
    const opened = this.expandFirstRow ? 'first' : 'none';
    const openGroups = this.expandsAll ? 'all' : opened;
    this.view ??= new GroupGridView({ ...this.viewSettings, openGroups });
    super.initComponent();
  }

  protected override createStore(settings: GridStoreSettings): GridStore {
    return super.createStore({ ...settings, groupField: this.groupingField });
  }
}

registerType('groupgrid', GroupGrid);
registerView('GROUP', ListViewPanel);
publish('vq.listview.groupgrid', GroupGrid);
