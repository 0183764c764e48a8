import type { GridRows, RowsSettings } from '../../../toolkit/grid/gridRows';
import type { GridViewSettings } from '../../../toolkit/grid/gridTypes';
import { Grouping, type OpenGroups } from '../../../toolkit/grid/grouping';
import type { RowDrawing } from '../../../toolkit/grid/rowDrawing';
import { ListGridView } from '../grid/listGridView';

interface GroupViewSettings extends GridViewSettings {
  openGroups: OpenGroups;
}

/** Draws the records of a widget in groups. */
export class GroupGridView extends ListGridView {
  declare openGroups: OpenGroups;
  declare grouping: Grouping;

  constructor(settings: GroupViewSettings) {
    super(settings);
  }

  /**
   * Says for each group, by its id, whether it is open. Groups that neither the user nor a load has changed are
   * missing.
   */
  get state(): Record<string, boolean> {
    return this.grouping.state;
  }

  /** The index of each group's first row in the store, by the id of the group. */
  get groupingIndex(): Record<string, number> {
    return this.grouping.groupingIndex;
  }

  override render(parent: HTMLElement): void {
    super.render(parent);
    this.grouping.openFirst();
  }

  override focusRow(row: number): void {
    this.grouping.openAround(row);
    super.focusRow(row);
  }

  override focusCell(row: number, column: number): void {
    this.grouping.openAround(row);
    super.focusCell(row, column);
  }

  override ensureVisible(row: number, column?: number): void {
    this.grouping.openAround(row);
    super.ensureVisible(row, column);
  }

  protected override initEvents(): void {
    super.initEvents();
    this.grouping.initEvents();
  }

  protected override get firstLine(): HTMLElement | undefined {
    return this.grouping.firstLine;
  }

  protected override createRows(drawing: RowDrawing, settings: RowsSettings): GridRows {
    this.grouping = new Grouping(this, this.openGroups, drawing, settings);
    return this.grouping.rows;
  }

  protected override onLoad(isAdded: boolean): void {
    super.onLoad(isAdded);
    if (!isAdded) this.grouping.openFirst();
  }
}
