/*
 * Checks the helpers that carry out what business code asks of a widget: addressing its elements,
 * filtering, exporting, changing records and describing children. They run on plain objects with
 * just the members they use, so no page or real list is needed.
 */
import { expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import type { ChildWidget, SavedView } from '#workspace/widgets/widgetRecords';
import { childWidgets } from './childWidgets';
import { exportView } from './exportView';
import { filterLists } from './filterLists';
import { changeStore } from './storeChange';
import { type StyleRequest, styleTargets } from './targets';

/**
 * Turns index 0 into C0, which tells a column found by index from one named by id.
 */
const marks = { rowAttribute: 'data-rowindex', columnAt: (index: unknown) => `C${index}` };
/**
 * Row expanders can carry the same row index, so the selector of a row has to leave them out.
 */
const row = '[data-rowindex="2"]:not([data-item-id="row-expander"])';

// If a cell has both an index and an id, the index wins: 0 is not empty, so the result has C0 and
// not AMT. A cell with neither makes the whole request return an empty list, as an unknown
// selector does.
it.each<[StyleRequest, string[]]>([
  [{ selector: 'row', rowIndex: [2] }, [row]],
  [{ selector: 'COLUMN', columnId: ['AMT'] }, ['[data-item-data^="AMT|"]']],
  [{ selector: 'COLUMN', columnIndex: [0] }, ['[data-item-data^="C0|"]']],
  [
    { selector: 'CELL', cells: [{ rowIndex: 2, columnIndex: 0, columnId: 'AMT' }] },
    [`${row} [data-item-data^="C0|"]`],
  ],
  [{ selector: 'CELL', cells: [{ rowIndex: 2 }] }, []],
  [{ selector: 'CALENDAR', dates: ['01/05/2026'] }, ['td[data-day="01/05/2026"]']],
  [{ selector: 'PAGE' }, []],
])('%j addresses %j', (request, targets) => {
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  expect(styleTargets(request, marks)).toEqual(targets);
});

it('filters reach a list as columns and form values, side by side', () => {
  const name = { columnId: 'N', filterType: 'string', filterCondition: 'contains', value: 'a' };
  const day = { columnId: 'D', filterType: 'date', filterCondition: 'between' };
  // Position n of the second list belongs to column n of the first. A date with 'between' gives
  // two values under fixed names, and the other filter gives one, named after its type and
  // condition.
  expect(filterLists([name, { ...day, dateFrom: 1, dateTo: 2 }])).toEqual([
    [
      { column: 'N', searchType: 'contains', xType: 'string' },
      { column: 'D', searchType: 'between', xType: 'date' },
    ],
    [
      [{ name: 'string_contains', value: 'a' }],
      [
        { name: 'date_from', value: 1 },
        { name: 'date_to', value: 2 },
      ],
    ],
  ]);
});

it('mails a document once, to the people of this export only', () => {
  const receivers: unknown[] = [];
  const view = {
    SEND_TO: '',
    // Notes the receivers while the export runs, because they are cleared as soon as it returns.
    exportToExcel() {
      receivers.push(this.SEND_TO);
    },
  };
  exportView(view, undefined, 'excel', 'a@b.test');
  // Had the first export left its receivers behind, this one would note them again instead of an
  // empty string.
  exportView(view, undefined, 'EXCEL');
  expect(receivers).toEqual(['a@b.test', '']);
});

it('merges records unless the caller wants something else, and tells what is impossible', () => {
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  const names = ['addData', 'updateData', 'mergeData', 'removeData', 'replaceData'] as const;
  const called: string[] = [];
  const store = Object.fromEntries(names.map((name) => [name, () => called.push(name)])) as never;
  const scope = {};
  const FAILURE = vi.fn();
  changeStore(store, [], {}, scope);
  changeStore(store, [], { operation: ' delete ' }, scope);
  // 'sort' matches no operation, so no store method runs and `called` keeps its two names.
  changeStore(store, [], { OPERATION: 'sort', callbackObject: { FAILURE } }, scope);
  expect(called).toEqual(['mergeData', 'removeData']);
  expect(FAILURE.mock.contexts).toEqual([scope]);
  expect(FAILURE.mock.calls[0]?.[0].errorMsg).toMatch(/operation type:sort$/);
});

it('describes the single widgets in a container with their first view', () => {
  // The default view stands second, so simply taking the first of the list would fail here.
  const VIEWS_LIST: SavedView[] = [{ VIEW_ID: 'V1' }, { VIEW_ID: 'V2', DEFAULT_VIEW_IND: 'Y' }];
  const CHILD_WIDGETS: ChildWidget[] = [
    { WIDGET_ID: 'W1', CONTAINER_FLAG: 'N', VIEWS_LIST },
    { WIDGET_ID: 'W2', CONTAINER_FLAG: 'Y', VIEWS_LIST },
  ];
  const [single, container] = childWidgets({ CHILD_WIDGETS });
  expect(single).toMatchObject({ WIDGET_ID: 'W1', VIEW_ID: 'V2' });
  expect(container).not.toHaveProperty('VIEW_ID');
});
