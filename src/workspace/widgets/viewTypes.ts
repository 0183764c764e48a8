/** These lists load one page at a time, and group their own records. */
export const classicListTypes = ['CLASSIC_GRID', 'GROUP', 'PROPERTY'] as const;

/** These lists grow, turn pages, or open the groups of the server. */
export const pagingListTypes = ['PAGING', 'LIST', 'ADVGROUP'] as const;

export type ListViewType = (typeof classicListTypes | typeof pagingListTypes)[number];

/** Only the web binding has these. */
type WebViewType =
  | 'BANNERCMP'
  | 'CAROUSEL'
  | 'FORMWIDGET'
  | 'OUTLOOK'
  | 'SINGLE_ROW_LIST'
  | 'TILE'
  | 'VERTICAL_SCROLLER_LIST';

export type ViewType =
  | ListViewType
  | WebViewType
  | 'ADS'
  | 'APP'
  | 'CALENDAR'
  | 'CHART'
  | 'EMPTY'
  | 'FORM'
  | 'IFRAME'
  | 'MAP'
  | 'ORG'
  | 'TEMPLATE'
  | 'TREE'
  | 'TREEGRID';

export const isClassicGrid = (viewType?: string): boolean =>
  classicListTypes.some((type) => type === viewType);

export const isList = (viewType?: string): boolean =>
  isClassicGrid(viewType) || pagingListTypes.some((type) => type === viewType);
