import { plainText } from '#core/dialogs/plainText';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { type BodyRow, bodyRows } from '#kit/lists/bodyRows';
import { shownRecords } from '#kit/lists/paging';
import { expanderClass, type PagingColumn } from '#kit/lists/pagingColumns';
import { isSingle } from '#kit/lists/selection';
import { noDataText } from '#kit/views/viewTexts';
import { preferences } from '#metadata/preferences/preferences';
import type { ListRenderDataReady } from './renderState';

// These functions return the data for the templates of a paging list.

const moreLabel = (): string => frameworkText('LBL_MORE', 'More');
const hiddenUnless = (isShown: boolean): string => (isShown ? '' : 'hidden');

export const headerContext = (state: ListRenderDataReady): Fields => ({
  IS_GROUPING_GRID: state.viewType === 'ADVGROUP',
  fieldPosInGroup: state.fieldPosInGroup,
  ROWSELECTION: state.rowSelection,
  SELECTS_ALL: !isSingle(state.settings.selectionType),
  ACTION_COLUMN: state.hasActionColumn,
  rowExpand: expanderClass(state.headerCols),
  HEADER_COLS: state.headerCols,
  labelSelectAll: frameworkText('LBL_SELECT_ALL', 'Select all'),
  labelMore: moreLabel(),
});

/**
 * Business code hides and shows columns in the header. The header is not replaced when the rows
 * are.
 */
export function columnsOnShow(state: ListRenderDataReady): PagingColumn[] {
  const hidden = state.headerCells().filter((cell) => cell.classList.contains('hidden'));
  const hiddenIds = new Set(hidden.map(({ dataset }) => dataset.columnLinked));
  return state.headerCols.map((column) => {
    const classes = new Set(column.cssClass?.split(' '));
    classes[hiddenIds.has(column.COL_ID) ? 'add' : 'delete']('hidden');
    return { ...column, cssClass: [...classes].join(' ') };
  });
}

export function bodyContext(
  state: ListRenderDataReady,
  records: StoreRecord[],
): Fields & { LIST_DATA: BodyRow[] } {
  const { viewMD, settings, viewType, headerCols, fieldPosInGroup, sortInfo } = state;
  const columns = columnsOnShow(state).map((column) =>
    column.COL_ID === sortInfo?.field
      ? { ...column, cssClass: `${column.cssClass} highlight-class` }
      : column,
  );
  return {
    LIST_DATA: bodyRows(records, {
      columns,
      rowExpand: expanderClass(headerCols),
      contextType: settings.hasContextColumn ? state.context.getMenuRenderType() : '',
      isRaw: state.rowTempUrl !== '',
    }),
    ...(records.length === 0 && { NODATA: true, NODATA_MSG: plainText(noDataText(viewMD)) }),
    additionalData: state.listData.additionalData,
    ROWSELECTION: state.rowSelection,
    ACTION_COLUMN: state.hasActionColumn,
    DETAIL_ACTION: hiddenUnless(settings.hasDetailAction),
    CONTEXT_ACTION: hiddenUnless(settings.hasContextActions),
    labelMore: moreLabel(),
    labelDetail: frameworkText('LBL_DETAIL_ACTION', 'Detail_Click_Action'),
    labelActions: frameworkText('LBL_CONTEXT_ACTION', 'Context_Action'),
    tipSide: preferences.isLangDirectionRTL() ? 'right' : 'left',
    colLen: state.getColLen(),
    colspace: viewType === 'ADVGROUP' ? fieldPosInGroup.length + 1 : undefined,
  };
}

export const filterContext = (state: ListRenderDataReady): Fields => ({
  HEADER_COLS: state.headerCols,
  FILTER_IND: state.settings.hasFilters,
  FILTERS: state.filterTags(),
  GROUPCOLS: state.fieldPosInGroup,
  FILTER_BY: frameworkText('LBL_FILTER_BY'),
  GROUP_BY: frameworkText('LBL_GROUP_BY'),
  toolTipforFilter: frameworkText('TOOLTIP_FILTER'),
  toolTipforClearFilter: frameworkText('TOOLTIP_CLEAR_FILTER'),
});

/** The footer of a list that grows counts from its first record. */
export function footerContext(state: ListRenderDataReady): Fields {
  const { recordsCount: total, viewType, settings, actionParams } = state;
  const { from, to } =
    viewType === 'PAGING'
      ? { from: Math.min(total, 1), to: state.records.length }
      : shownRecords(actionParams.currentPage, total, settings);
  return {
    totalResultInd: settings.showsTotal,
    pagingRecords: {
      displaying: frameworkText('DISPLAYING'),
      of: frameworkText('OF'),
      from,
      to,
      total,
    },
  };
}
