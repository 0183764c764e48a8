/*
 * Builds the predicates that sort views by FLD_VIEW_TYPE; QMM takes them over as its own methods.
 */
import type { ViewType } from '#workspace/widgets/viewTypes';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';

/**
 * A missing view or type matches nothing, so each predicate returns false. With 'PAGING',
 * isListView returns true and isChartView false.
 */
const isOneOf =
  (...types: ViewType[]) =>
  (view?: WidgetRecord): boolean =>
    types.some((type) => type === view?.VIEW_MD?.FLD_VIEW_TYPE);

/** Functions that tell the kind of a view. */
export const viewKinds = {
  isListView: isOneOf('CLASSIC_GRID', 'LIST', 'PAGING'),
  isPropertyListView: isOneOf('PROPERTY'),
  isGroupView: isOneOf('GROUP'),
  isAdvGroupView: isOneOf('ADVGROUP'),
  isChartView: isOneOf('CHART'),
  isTreeView: isOneOf('TREE'),
  isOrgView: isOneOf('ORG'),
  isFormView: isOneOf('FORM'),
  isMapView: isOneOf('MAP'),
  isIFrameView: isOneOf('IFRAME'),
  isCalendarView: isOneOf('CALENDAR'),
  isAdsView: isOneOf('ADS'),
};
