import { isNumber } from '#core/values/kinds';
import type { Row } from '../../../toolkit/data/row';
import type { GridPanel } from '../../../toolkit/grid/gridPanel';
import { RowSelection } from '../../../toolkit/grid/rowSelection';

/** The selection of a list in groups. The groups can't be selected, but the records in the open ones can. */
export class RecordSelection extends RowSelection {
  /** The lists of the records on show. */
  declare openGroups: GridPanel[];

  override construct(): void {
    super.construct();
    this.openGroups = [];
    this.lock();
  }

  /** Adds the records of a group to the selection as long as it is open. */
  include(group: GridPanel): void {
    const { selectionModel } = group;
    this.openGroups.push(group);
    group.own(() => {
      this.openGroups = this.openGroups.filter((one) => one !== group);
      if (selectionModel.getCount() > 0) this.fireEvent('selectionchange', this);
    });
    selectionModel.on('selectionchange', () => this.fireEvent('selectionchange', this));
    selectionModel.on('rowselect', () => {
      // If only one record can be selected, it is the only one in all groups.
      if (!selectionModel.singleSelect) return;
      for (const other of this.openGroups) {
        if (other !== group) other.selectionModel.clearSelections();
      }
    });
  }

  override clearSelections(isFast?: boolean): void {
    for (const { selectionModel } of this.openGroups) selectionModel.clearSelections(isFast);
  }

  override getSelections(): Row[] {
    return this.openGroups.flatMap(({ selectionModel }) => selectionModel.getSelections());
  }

  override getCount(): number {
    return this.getSelections().length;
  }

  override isSelected(given: number | Row): boolean {
    return !isNumber(given) && this.getSelections().includes(given);
  }
}
