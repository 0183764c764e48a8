import { plainText } from '#core/dialogs/plainText';
import type { Fields } from '#core/store/storeRecord';
import { VRB } from '#core/texts/resourceBundle';
import { shownRecords } from '#kit/lists/paging';
import { selectionKind } from '#kit/lists/selection';
import { isEntitled, noDataText, notEntitledText } from '#kit/views/viewTexts';
import type { TableContent } from './tableContent';

const text = (key: string): string => plainText(VRB.getFWBundleValue(key));

/** The tools above a table, and how its rows can be used. */
export function toolOptions(list: TableContent): Fields {
  const { viewMD, ptScope, rowTempUrl, headerArray, filter } = list;
  const isSelectable = selectionKind(viewMD.FLD_SELECTION_TYPE as string) === 'row';
  const hasBoxes = isSelectable && ptScope.viewConf.showRowSelectionCheckbox !== false;
  return {
    IS_TEMPLATE: rowTempUrl !== '',
    SORT_IND: rowTempUrl !== '' && headerArray.some(({ SORTABLE }) => SORTABLE),
    FILTER_IND: viewMD.FLD_FILTER_IND === 'Y',
    SHOWHIDE_IND: rowTempUrl === '',
    CONTEXT_COLUMN: viewMD.FLD_CONTEXT_COLUMN === 'Y',
    ROWSELECTION: hasBoxes ? 'true' : undefined,
    colLen: headerArray.length + (hasBoxes ? 1 : 0),
    FILTERS: filter.tags(),
    labelFilterBy: text('LBL_SEARCH_BY'),
    toolTipforSorting: text('LBL_SORT_BY'),
    toolTipforFilter: text('TOOLTIP_FILTER'),
    toolTipforClearFilter: text('TOOLTIP_CLEAR_FILTER'),
    toolTipforShowHide: text('TOOLTIP_SHOW_HIDE'),
  };
}

export function sortOptions({ actionParams, headerArray }: TableContent): Fields {
  const { colID, sortDir: sortDirection } = actionParams;
  const column = headerArray.find(({ COL_ID }) => COL_ID === colID);
  return { SORTCOL: column !== undefined, sortLabel: column?.LIST_DATA, sortDirection };
}

/** Where the user is in the list. */
export function footOptions(list: TableContent): Fields {
  const { actionParams, recordsCount, viewMD, pages, utility } = list;
  const { currentPage, previousPage, nextPage } = actionParams;
  const counts = shownRecords(currentPage, recordsCount, list);
  const pagingRecords = { displaying: text('DISPLAYING'), of: text('OF'), ...counts };
  return {
    currentPage,
    previousPage,
    nextPage,
    pagingRecords: viewMD.FLD_TOTAL_RESULT_IND === 'Y' ? pagingRecords : undefined,
    totalPages: pages,
    pagination: pages > 1 ? utility.getPages(currentPage) : undefined,
  };
}

/** What stands in place of the records. */
export function noDataOption({ ptScope, viewMD, additionalData }: TableContent): string {
  const tell = isEntitled(ptScope.md.md, additionalData) ? noDataText : notEntitledText;
  return plainText(tell(viewMD));
}
