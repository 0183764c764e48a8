import { isSecondTap } from '#core/events/secondTap';
import { encode } from '#core/values/encoding';
import { isNumber } from '#core/values/kinds';
import { groupHeader, type ServerGroup } from '#kit/lists/serverGroups';
import { ListColumnModel } from '../../../controls/columns/columnModels';
import type { Row } from '../../../toolkit/data/row';
import { type PreparedLoad, Store } from '../../../toolkit/data/store';
import type { ColumnEntry } from '../../../toolkit/grid/column';
import { GridPanel } from '../../../toolkit/grid/gridPanel';
import type { GridSettings } from '../../../toolkit/grid/gridTypes';
import { RowSelection } from '../../../toolkit/grid/rowSelection';
import { GridEvents } from '../../renderer/gridEvents';
import { nestedClass } from '../grid/rowEntries';
import type { ListViewPanel } from '../panel/listViewPanel';
import { selectionOf } from '../panel/selectionOf';
import type { AdvancedGroupingGrid } from './advancedGroupingGrid';
import { DetailGrid } from './detailGrid';
import type { GroupColumnSettings } from './nestedColumns';
import { RowExpander } from './rowExpander';

/** The values of the groups around a row by the ids of their columns, the outermost first. */
export type GroupHeaders = Record<string, string>;

/** The component from which nested lists take their columns. */
export interface ColumnSource {
  cols: GroupColumnSettings[];
}

/** The class of the element for the nested list of an open row. */
const boxClass = 'ux-row-expander-box';
export const rowBody = `<div class="${boxClass}"></div>`;

/** With these settings, nested lists look like a part of the outer one. */
const look: GridSettings = {
  header: false,
  hasHeaderMenu: false,
  movesColumns: false,
  showsHeaders: false,
  striped: true,
  hasColumnLines: true,
};

/** Makes the lists in the open rows of a list in groups. They are destroyed when their row closes. */
export class NestedGrids {
  constructor(private readonly grid: AdvancedGroupingGrid) {}

  /** Returns the values of a column that are in the titles of groups and in the records on show. */
  valuesOf(field: string): unknown[] {
    const inTitles = (groups: ServerGroup[]): unknown[] =>
      groups.flatMap((group) => {
        const { columnId, value } = groupHeader(group);
        return [...(columnId === field ? [value] : []), ...inTitles(group.CHILD || [])];
      });
    const { store, selectionModel } = this.grid;
    const groups = store.rows.map(({ json }) => json as ServerGroup);
    const records = selectionModel.openGroups.flatMap((group) => group.store.rows);
    return [...inTitles(groups), ...records.map((record) => record.get(field))];
  }

  /** Adds the groups or records of a row when it opens. A click anywhere on the row opens or closes it. */
  follow(expander: RowExpander): void {
    const { grid } = this;
    expander.grid.on('rowclick', (clicked: GridPanel, row: number, event: MouseEvent) => {
      // The list also raises the clicks on the groups within, and a link has a task of its own.
      const isOther = clicked !== expander.grid || (event.target as Element).closest('a');
      if (!isOther && !isSecondTap(event)) expander.toggle(row);
    });
    const headersOf = ({ json }: Row): GroupHeaders => {
      const { columnId, value } = groupHeader(json as ServerGroup);
      return { ...expander.prevGroupHeader, [columnId]: value };
    };
    expander.on('expand', (_expander, record: Row, body: HTMLElement) => {
      const group = record.json as ServerGroup & { IS_LEAF?: string };
      const box = body.querySelector(`.${boxClass}`) as HTMLElement;
      if (!group.CHILD && group.IS_LEAF === 'true') {
        grid.getChildGrid(grid, group, box, headersOf(record));
      } else grid.getGrid(grid, group.CHILD || [], box, headersOf(record));
      grid.fireEvent('onRowExpand', grid, group, headersOf(record));
    });
    expander.on('collapse', (_expander, record: Row) => {
      const { columnId } = groupHeader(record.json as ServerGroup);
      grid.fireEvent('onRowCollapse', grid, headersOf(record), columnId);
    });
  }

  createGroups(source: ColumnSource, rows: object[], headers: GroupHeaders): GridPanel {
    const { grid } = this;
    const expander = new RowExpander({
      tpl: rowBody,
      actAsTree: true,
      prevGroupHeader: { ...headers },
      triggerExpand: grid.expander.triggerExpand,
    });
    const columns = () => grid.updateColModel(source.cols, headers, expander);
    const nested = new GridPanel({
      ...look,
      cls: 'ag-inner-grid-wrap',
      highlightsRows: false,
      store: new Store({ data: rows, reader: { idProperty: 'id' } }),
      cm: new ListColumnModel({ columns: columns() }),
      selectionModel: selectionOf(''),
      plugins: [expander],
    });
    this.follow(expander);
    this.lineUp(nested, columns);
    nested.on('rowclick', (...given: unknown[]) => grid.fireEvent('rowclick', ...given));
    return nested;
  }

  createRecords(source: ColumnSource, headers: GroupHeaders): GridPanel {
    const { grid } = this;
    const { selectionType } = grid;
    const columns = () => grid.updateColModel(source.cols, headers);
    const nested = new DetailGrid({
      ...look,
      cls: nestedClass,
      cm: new ListColumnModel({ columns: columns() }),
      // A column of check boxes would move the other columns out of line.
      selectionModel:
        selectionType === 'ROW_MULTIPLE'
          ? new RowSelection()
          : selectionOf(selectionType ? 'ROW_SINGLE' : ''),
      prepareLoad: (options) => this.askForRecords(options, headers),
    });
    grid.selectionModel.include(nested);
    this.lineUp(nested, columns);
    nested.on('contextmenu', (event: Event) => grid.childGridRowContext(nested, event));
    nested.on('rowclick', (_grid, row: number, event: Event) =>
      grid.childGridRowClick(nested, row, event),
    );
    const { mvConf, viewConf } = (grid.owner ?? {}) as Partial<ListViewPanel>;
    // With these events, links, clicks and menus of the records work as in any list.
    if (mvConf && viewConf) new GridEvents(nested, mvConf, viewConf);
    return nested;
  }

  /** Adapts the columns of a nested list whenever the user changes those of the outer one. */
  private lineUp(nested: GridPanel, columns: () => ColumnEntry[]): void {
    const { cm } = this.grid;
    for (const event of ['hiddenchange', 'columnmoved', 'configchange']) {
      nested.listen(cm, event, () => nested.cm.setConfig(columns()));
    }
    // Other columns would draw the rows anew, and the widths of all change whenever the list gets another size.
    nested.listen(cm, 'widthchange', () => {
      for (const [position, { width }] of columns().entries()) {
        if (isNumber(width)) nested.cm.setWidth(position, width);
      }
    });
  }

  /** Requests the records of a group with the same filters and currency as the groups. */
  private askForRecords({ params }: PreparedLoad, headers: GroupHeaders): void {
    const { GROUPS: _, ...fields } = this.grid.store.baseParams;
    const page = { ...params };
    this.grid.completeRequest(Object.assign(params, fields, page));
    Object.assign(params, { DATA_REQ_TYPE: 'CHILDDATA', GROUP_FILTERS: encode(headers) });
  }
}
