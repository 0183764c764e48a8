/*
 * Checks the list panel as a whole in a browser: the order of its columns, clicks on icons and
 * menus, selection, and the rows chosen earlier in a lookup. `open` registers a handler that
 * supplies three fixed records, renders a paging list of 600 by 300 pixels and returns the grid
 * with small helpers. The records arrive synchronously, so the tests can read cells right after it
 * returns. The renderer is shared through a variable and destroyed after each test, together with
 * the mocks.
 */
import '../../../controls/columns/columns';
import '../../../toolkit/toolkit';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import type { Fields } from '#core/store/storeRecord';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { Emitter } from '../../../toolkit/base/emitter';
import { QMM } from '../../../widgets/multiView/multiViewModel';
import '../paging/pagingGrid';
import { MultiViewRenderer } from '../../renderer/renderer';
import type { RendererSettings } from '../../view';
import type { ListViewPanel } from './listViewPanel';

/**
 * Markup that would set `window.hit` if a cell inserted it as HTML instead of text.
 */
const hostile = '<img src=x onerror="window.hit=1">';

const records: Fields[] = [
  { NO: 'N-001', CITY: 'Pune' },
  { NO: 'N-002', CITY: hostile, DISABLED_CONTEXT_IND: 'Y' },
  { NO: 'N-003', CITY: 'Agra' },
];

const columns = ['NO', 'CITY'].map((FLD_COLUMN_ID) => ({ FLD_COLUMN_ID }));

let renderer: MultiViewRenderer;
afterEach(() => {
  renderer.destroy();
  vi.restoreAllMocks();
});

/** Draws a list whose records come from business code, so that no server is needed. */
function open(view: Partial<ViewMetadata>, widget: object = {}) {
  // The handler has to be registered before the renderer is made, because the grid loads its store
  // by itself while it is being built. Its id equals the `itemId` of the widget.
  VWEH.registerHandler('L1', 'beforeDataLoad', (_id, _store, _state, answer) => {
    const value = {
      ALL_RECORDS: records,
      TOTAL_COUNT: 3,
      ADDITIONAL_DATA: { UNIQUE_COLUMN: 'NO' },
    };
    answer({ response: { cancelLoad: true, value } });
  });
  const mvConf = Object.assign(new Emitter(), { itemId: 'L1' }, widget);
  // The spread comes last, so a test can replace any of these defaults.
  const VIEW_MD = { VIEW_ID: 'V1', FLD_VIEW_TYPE: 'PAGING', FLD_COLUMN_LIST: columns, ...view };
  const mvh = { alterReqParams: (fields: object) => fields };
  renderer = new MultiViewRenderer({
    viewConf: { VIEW_MD },
    mvConf,
    mvh,
    itemId: 'L1',
  } as unknown as RendererSettings);
  renderer.render(document.body);
  renderer.setSize(600, 300);
  const { grid } = renderer.view as unknown as ListViewPanel;
  return {
    grid,
    mvConf,
    ids: () => grid.getColumnModel().columns.map(({ id }) => id),
    selected: () =>
      grid
        .getSelectionModel()
        .getSelections()
        .map(({ id }) => id),
  };
}

test('the boxes come first, then the icons, and the mark of the menu is last', () => {
  const icon = { menu_id: 'PRINT', display_key_nm: 'PRINT', context_type: 'ICON' };
  // The menu has to be replaced before the list opens, because the icon column is created along
  // with the grid and is left out when there are no icons.
  vi.spyOn(QMM, 'getContextMenuList').mockReturnValue([{ child_nodes: [icon] }]);
  const view = { FLD_SELECTION_TYPE: 'ROW_MULTIPLE', FLD_CONTEXT_ACTION_IND: 'Y' } as const;
  const { ids, grid } = open(view);
  expect(ids()).toEqual(['checker', 'ACTION', 'NO', 'CITY', 'CONTEXT']);
  // The entry at index 3 is CITY, after the boxes, the icons and NO. Its `_position` is 4, so
  // positions count from one here.
  expect(grid.getState()._colProperties[3]).toEqual({
    _id: 'CITY',
    _hidden: 'N',
    _dataindex: 'CITY',
    _position: 4,
  });
});

test('a double click on an icon of a record does not open the record besides', async () => {
  const icon = { menu_id: 'PRINT', display_key_nm: 'PRINT', context_type: 'ICON' };
  vi.spyOn(QMM, 'getContextMenuList').mockReturnValue([{ child_nodes: [icon] }]);
  const { grid, mvConf } = open({});
  const opened = vi.fn();
  mvConf.on('celldblclick', opened);
  const cell = (column: number) => grid.getView().getCell(0, column) as HTMLElement;
  // Without a selection type there is no column of boxes, so column 0 holds the icons and column 1
  // holds NO.
  await userEvent.dblClick(cell(0).querySelector('button') as HTMLElement);
  expect(opened).not.toHaveBeenCalled();
  // The double click on a data cell proves that the listener works, so the silence before it means
  // something.
  await userEvent.dblClick(cell(1));
  expect(opened).toHaveBeenCalledOnce();
});

test('the menu of a record opens with the right button and from its mark, unless it has none', () => {
  const { grid, mvConf } = open({ FLD_CONTEXT_COLUMN: 'Y' });
  const opened = vi.fn();
  mvConf.on('contextclick', (_column, _value, record) => opened(record.id));
  const cell = (row: number, column: number) => grid.getView().getCell(row, column) as HTMLElement;
  const press = () => new MouseEvent('contextmenu', { bubbles: true });
  // The event has to bubble, since it is dispatched on the cell and handled further up.
  cell(0, 1).dispatchEvent(press());
  // Column 2 is the mark of the menu, after NO and CITY. Row 1 has `DISABLED_CONTEXT_IND` set to
  // Y, so its button fires nothing, and just N-001 from the right click and N-003 from the mark
  // are reported.
  for (const row of [2, 1]) cell(row, 2).querySelector('button')?.click();
  expect(opened.mock.calls).toEqual([['N-001'], ['N-003']]);
  expect([cell(1, 1).textContent, 'hit' in window]).toEqual([hostile, false]);
});

test.each([
  ['ROW_MULTIPLE', ['N-001', 'N-003']],
  ['ROW_SINGLE', ['N-003']],
  ['CELL_SINGLE', ['N-003']],
  ['', []],
] as const)('with the selection "%s" the user selects %j', (FLD_SELECTION_TYPE, expected) => {
  const { grid, selected } = open({ FLD_SELECTION_TYPE });
  // With ROW_MULTIPLE, column 0 holds the boxes, so the second press adds row 2 to row 0. In the
  // other cases column 0 is NO: the second press replaces the first, or selects nothing if there
  // is no selection type.
  for (const row of [0, 2]) {
    const cell = grid.getView().getCell(row, 0);
    cell?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  }
  expect(selected()).toEqual(expected);
});

test('a lookup opens with the rows that were chosen before', () => {
  // N-120 is not among the three records, so it is passed over and N-003 alone is selected.
  const showselectedRowsinLookUp = { COLUMN_ID: 'NO', VALUES: ['N-003', 'N-120'] };
  const { selected } = open({ FLD_SELECTION_TYPE: 'ROW_MULTIPLE' }, { showselectedRowsinLookUp });
  expect(selected()).toEqual(['N-003']);
});

test('a lookup of one row keeps the row that the user takes instead, also after a load', () => {
  const showselectedRowsinLookUp = { COLUMN_ID: 'NO', VALUES: ['N-003'] };
  const { grid, selected } = open(
    { FLD_SELECTION_TYPE: 'ROW_SINGLE' },
    { showselectedRowsinLookUp },
  );
  expect(selected()).toEqual(['N-003']);
  grid.getSelectionModel().selectRow(0);
  // The reload runs `selectChosen` again. It stops early because one row is already selected, so
  // N-003 doesn't come back.
  grid.reload();
  expect(selected()).toEqual(['N-001']);
});
