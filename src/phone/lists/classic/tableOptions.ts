import { plainText } from '#core/dialogs/plainText';
import type { Fields } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { shownRecords } from '#kit/lists/paging';
import { isSingle, selectionKind } from '#kit/lists/selection';
import { isEntitled, noDataText, notEntitledText } from '#kit/views/viewTexts';
import type { TableSource } from './tableContent';

/** Returns the tools above a table, and what the user can do with its rows. */
export function toolOptions(list: TableSource): Fields {
  const { ptScope, rowTempUrl, headerArray, filter } = list;
  const { settings } = ptScope;
  const isSelectable = selectionKind(settings.selectionType) === 'row';
  const hasBoxes = isSelectable && ptScope.viewConf.showRowSelectionCheckbox !== false;
  return {
    IS_TEMPLATE: rowTempUrl !== '',
    SORT_IND: rowTempUrl !== '' && headerArray.some(({ SORTABLE }) => SORTABLE),
    FILTER_IND: settings.hasFilters,
    SHOWHIDE_IND: rowTempUrl === '',
    CONTEXT_COLUMN: settings.hasContextColumn,
    ROWSELECTION: hasBoxes ? 'true' : undefined,
    SELECTS_ALL: hasBoxes && !isSingle(settings.selectionType),
    colLen: headerArray.length + (hasBoxes ? 1 : 0),
    FILTERS: filter.tags(),
    labelFilterBy: frameworkText('LBL_SEARCH_BY'),
    labelSelectAll: frameworkText('LBL_SELECT_ALL', 'Select all'),
    toolTipforSorting: frameworkText('LBL_SORT_BY'),
    labelPage: frameworkText('LBL_PAGE', 'Page'),
    toolTipforFilter: frameworkText('TOOLTIP_FILTER'),
    toolTipforClearFilter: frameworkText('TOOLTIP_CLEAR_FILTER'),
    toolTipforShowHide: frameworkText('TOOLTIP_SHOW_HIDE'),
  };
}

export function sortOptions({ model, headerArray }: TableSource): Fields {
  const { colID, sortDir: sortDirection } = model.paging;
  const column = headerArray.find(({ COL_ID }) => COL_ID === colID);
  return { SORTCOL: column !== undefined, sortLabel: column?.LIST_DATA, sortDirection };
}

/** Returns the current page and the number of records, for the footer. */
export function footOptions(list: TableSource): Fields {
  const { model, pages, utility } = list;
  const { paging, total, settings } = model;
  const { currentPage, previousPage, nextPage } = paging;
  const counts = shownRecords(currentPage, total, settings);
  const pagingRecords = {
    displaying: frameworkText('DISPLAYING'),
    of: frameworkText('OF'),
    ...counts,
  };
  return {
    currentPage,
    previousPage,
    nextPage,
    pagingRecords: settings.showsTotal ? pagingRecords : undefined,
    totalPages: pages,
    pagination: pages > 1 ? utility.getPages(currentPage) : undefined,
  };
}

/** Returns the text that is shown if there are no records. */
export function noDataOption({ ptScope, model }: TableSource): string {
  const tell = isEntitled(ptScope.md.md, model.additionalData) ? noDataText : notEntitledText;
  return plainText(tell(ptScope.viewMd));
}
