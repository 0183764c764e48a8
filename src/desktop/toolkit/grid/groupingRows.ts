import { controlAt } from '#kit/document/markup/controls';
import { groupRows } from '../data/groupRows';
import type { Row } from '../data/row';
import { GridRows, type RowsSettings } from './gridRows';
import { GroupingHeader } from './groupingHeader';
import type { RowDrawing } from './rowDrawing';

/** Rows with one value in common. */
export interface RowGroup {
  /** The id of its line in the page. It stays the same when the rows are loaded again. */
  id: string;
  /** An empty text for rows without a value. */
  value: unknown;
  records: Row[];
  /** The index of its first row in the store. */
  first: number;
  header: GroupingHeader;
}

export interface GroupingSettings extends RowsSettings {
  /** True if the line of a group has a link that selects its rows. */
  hasLinks: boolean;
  /** Returns the field by which the store groups its rows. */
  field(): string | undefined;
  isOpen(group: RowGroup): boolean;
  titleOf(group: RowGroup): string;
  columnCount(): number;
}

/** The lines of rows that stand in groups. Those of a group are drawn when it first opens. */
export class GroupingRows extends GridRows {
  groups: RowGroup[] = [];
  private readonly headers = new Map<string, GroupingHeader>();

  constructor(
    drawing: RowDrawing,
    private readonly grouping: GroupingSettings,
  ) {
    super(drawing, grouping);
  }

  /** Further rows may belong to any group, so all are drawn again. */
  override isContinuedBy(records: Row[]): boolean {
    return !this.grouping.field() && super.isContinuedBy(records);
  }

  override remove(position: number): void {
    super.remove(position);
    this.findGroups();
  }

  showGroup(group: RowGroup): void {
    const { header, records, first } = group;
    if (!this.grouping.isOpen(group)) header.close();
    else header.open(this.partsFrom(first, records.length));
  }

  /** Writes the titles again, since they contain the headers of the columns. */
  writeTitles(): void {
    const { titleOf, columnCount } = this.grouping;
    for (const group of this.groups) group.header.draw(titleOf(group), columnCount());
  }

  groupOf(element: Element): RowGroup | undefined {
    const line = controlAt(element, 'tr');
    return this.groups.find(({ header }) => header.line === line);
  }

  groupAt(row: number): RowGroup | undefined {
    return this.groups.find(({ first, records }) => row >= first && row < first + records.length);
  }

  protected override attach(): void {
    this.findGroups();
    if (this.grouping.field()) this.element.replaceChildren();
    else super.attach();
    const table = this.element.closest('table');
    // Only rows of a "treegrid" can say whether they are open.
    if (table) table.role = this.grouping.field() ? 'treegrid' : 'grid';
    this.element.after(...this.groups.map(({ header }) => header.element));
    for (const group of this.groups) this.showGroup(group);
  }

  private findGroups(): void {
    const field = this.grouping.field();
    const earlier = this.groups;
    let first = 0;
    this.groups = [...(field ? groupRows(this.records, field) : [])].map(([text, records]) => {
      const header = this.headers.get(text) ?? new GroupingHeader(this.grouping.hasLinks);
      this.headers.set(text, header);
      const value = text && records[0]?.get(field as string);
      const group = { id: header.id, value, records, first, header };
      first += records.length;
      return group;
    });
    const shown = new Set(this.groups.map(({ header }) => header));
    for (const { header } of earlier) {
      if (shown.has(header)) continue;
      header.close();
      header.element.remove();
    }
    this.writeTitles();
  }
}
