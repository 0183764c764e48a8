type Filter = (columns: object[], values: object[][]) => void;
/** The last value stands for nothing. */
type Tap = (place: unknown, cells: unknown, unused: false) => void;

interface Selectable {
  /** Empty where users select nothing. */
  FLD_SELECTION_TYPE?: string;
}

/** What business code uses of a list. The two families of lists keep it in other places. */
export interface ListView {
  listViewMD?: Selectable & { viewMD?: Selectable };
  renderer?: {
    eventHandler?: { rowSingleClick: Tap };
    setFilteredData?: Filter;
    renderer?: { handlerRegistryObj?: { rowSingleClick: Tap; setFilteredData: Filter } };
  };
  listData?: { getModifiedData?(): unknown };
  getModifiedData?(): unknown;
}

interface ListFamily {
  /** Where the elements of the rows have their index. */
  rowAttribute: string;
  selectionType(view: ListView): string | undefined;
  /** Does what a tap of the user would do. */
  tapRow(view: ListView, row: Element, cells: Element[]): void;
  filter(view: ListView, ...filters: Parameters<Filter>): void;
  modifiedData(view: ListView): unknown;
}

const classicLists: ListFamily = {
  rowAttribute: 'data-grid-rowindex',
  selectionType: ({ listViewMD }) => listViewMD?.FLD_SELECTION_TYPE,
  tapRow: ({ renderer }, row, cells) => renderer?.eventHandler?.rowSingleClick(row, cells, false),
  filter: ({ renderer }, ...filters) => renderer?.setFilteredData?.(...filters),
  modifiedData: (view) => view.getModifiedData?.(),
};

const pagingLists: ListFamily = {
  rowAttribute: 'data-rowindex',
  selectionType: ({ listViewMD }) => listViewMD?.viewMD?.FLD_SELECTION_TYPE,
  tapRow: ({ renderer }, _, cells) =>
    renderer?.renderer?.handlerRegistryObj?.rowSingleClick(cells[0], cells, false),
  filter: ({ renderer }, ...filters) =>
    renderer?.renderer?.handlerRegistryObj?.setFilteredData(...filters),
  modifiedData: ({ listData }) => listData?.getModifiedData?.(),
};

export const isClassicGrid = (viewType: string): boolean =>
  ['GROUP', 'CLASSIC_GRID', 'PROPERTY'].includes(viewType);

export const isList = (viewType: string): boolean =>
  isClassicGrid(viewType) || ['PAGING', 'LIST', 'ADVGROUP'].includes(viewType);

export const listFamily = (viewType: string): ListFamily =>
  isClassicGrid(viewType) ? classicLists : pagingLists;
