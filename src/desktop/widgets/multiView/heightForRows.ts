import { preferences } from '#metadata/preferences/preferences';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import {
  getDefaultRowCount,
  getFilterPanelHeight,
  getGridGroupHeaderHeight,
  getShowAsToolBarHeight,
  getStandardTextNotePanelHeight,
} from '../building/partHeights';

/** The title bar of a view is higher if it shows the currency. */
const titleHeights = { plain: 15, withCurrency: 26 };

/** Says whether a note below the view shows the messages of a record. */
export const hasNote = ({ FLD_DETAIL_MSG_IND }: ViewMetadata): boolean =>
  FLD_DETAIL_MSG_IND === 'Y';

/** Returns the height in which a widget shows so many rows, together with its bars. */
export function heightForRows(
  rows: number | string | undefined,
  view: ViewMetadata,
  bars: { bottomBar: number; filterForm?: number; isToolbarShown?: boolean },
): number {
  const shownRows = Math.max(Number(rows) || 0, getDefaultRowCount());
  const hasFilter = view.FLD_GLOBAL_DATE_FILTER_IND === 'Y';
  const parts = [
    shownRows * Number(preferences.getGridCellHeight()),
    view.FLD_GROUP_HEADER_REQD === 'Y'
      ? getGridGroupHeaderHeight()
      : Number(preferences.getGridHeaderHeight()),
    view.FLD_EQCCY_EXIST_IND === 'Y' ? titleHeights.withCurrency : titleHeights.plain,
    bars.bottomBar,
    bars.filterForm ?? 0,
    getFilterPanelHeight(hasFilter),
    getStandardTextNotePanelHeight(hasNote(view)),
    bars.isToolbarShown ? getShowAsToolBarHeight() : 0,
  ];
  return parts.reduce((sum, height) => sum + height, 0);
}
