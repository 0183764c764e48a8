/*
 * Turns grouped records into a flat list of table rows in display order, each group's row directly
 * followed by the rows below it. `ofGroups` calls itself for each further grouping column and
 * hands the innermost records to `ofRecords`. A row's id is its parent's id plus its index, and
 * this alone ties the flat rows into a tree.
 */
import type { StoreRecord } from '#core/store/storeRecord';
import { type Group, groupBy } from '#core/values/lists';
import { element } from '#kit/document/element';
import { isTicked } from '#kit/lists/cells';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { boxCell, cellContent, menuCell, valueCell } from '../../lists/table/tableCells';
import type { TableColumn } from '../../lists/table/tableColumns';

type Row = HTMLTableRowElement;

interface Settings {
  columns: TableColumn[];
  /** The records are grouped by the first column, and each group by the next one. */
  groupedBy: TableColumn[];
  hasBoxes: boolean;
  menu: ReturnType<WidgetMetadata['getContextMenu']>;
}

/** Values without a text still need a heading. */
const noTitle = '--';

/** Makes the rows of a tree, each with its own id and that of its parent. */
export class GroupRows {
  constructor(private readonly settings: Settings) {}

  /**
   * `groups` must already be grouped by the column at `level`. Grouped by city and amount, the
   * first city gets id `0`, its first amount `0-0` and the first record there `0-0-0`, at levels
   * 0, 1 and 2.
   */
  ofGroups(groups: Group<StoreRecord>[], level: number, above?: string): Row[] {
    const { groupedBy } = this.settings;
    const column = groupedBy[level];
    const next = groupedBy[level + 1];
    return groups.flatMap(({ values }, index) => {
      const row = this.row('branch', level, index, above);
      row.setAttribute('tree-level', String(level));
      // The first record stands for the whole group, as all share the value. The title goes
      // through the column's cell content, so an amount of 1234.5 reads 1,234.50.
      const [first = {}] = values;
      const title = (column && cellContent(column, first)) || noTitle;
      this.fillGroup(row, title, values.length);
      const { ttId } = row.dataset;
      const below = next
        ? this.ofGroups(groupBy(values, next.id), level + 1, ttId)
        : this.ofRecords(values, level + 1, ttId);
      return [row, ...below];
    });
  }

  /**
   * Without the last two arguments, the records become top rows, which are visible from the start.
   * This serves a list without groups.
   */
  ofRecords(records: StoreRecord[], level = 0, above?: string): Row[] {
    return records.map((record, index) => {
      const row = this.row('leaf', level, index, above);
      this.fillRecord(row, record);
      return row;
    });
  }

  private row(kind: 'branch' | 'leaf', level: number, index: number, above?: string): Row {
    const isTop = above === undefined;
    return element('tr', {
      class: kind,
      'data-tt-id': isTop ? index : `${above}-${index}`,
      'data-tt-parent-id': above,
      style: `--level: ${level}`,
      hidden: !isTop,
    });
  }

  private fillGroup(row: Row, title: Node | string, count: number): void {
    const { columns, hasBoxes, menu } = this.settings;
    const toggle = element(
      'button',
      { type: 'button', class: 'web-tree__toggle', 'aria-expanded': 'false' },
      title,
      element('span', { class: 'web-tree__count' }, String(count)),
    );
    // Reads only the toggle's first child, so the box is labelled "Pune" and not "Pune2" with the
    // count.
    if (hasBoxes) row.append(boxCell({ label: toggle.firstChild?.textContent ?? '' }));
    // One cell spans all columns, plus one more if there is a menu: four columns and three menu
    // entries give 5, since the entries share a cell.
    row.append(element('td', { colspan: columns.length + Math.min(menu.length, 1) }, toggle));
  }

  private fillRecord(row: Row, record: StoreRecord): void {
    const { columns, hasBoxes, menu } = this.settings;
    // The record's own position, not the row's index, which starts again at 0 in each group.
    const position = record.REC_CURR ?? 0;
    const cells = columns.map((column) => valueCell(column, record, position));
    const label = cells[0]?.textContent ?? '';
    if (hasBoxes) {
      row.append(boxCell({ label, position, isSelected: isTicked(record.CHECKED) }));
    }
    row.append(...cells);
    if (menu.length > 0) row.append(menuCell(menu, position, label));
  }
}
