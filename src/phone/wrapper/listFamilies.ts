import type { ListSettings } from '#kit/lists/listSettings';
import { isClassicGrid } from '#workspace/widgets/viewTypes';

type Filter = (columns: object[], values: object[][]) => void;
/** The last value stands for nothing. */
type Tap = (place: unknown, cells: unknown, unused: false) => void;

/** The phone's two families of lists keep what business code uses in different places. */
export interface ListParts {
  settings?: Pick<ListSettings, 'selectionType'>;
  renderer?: {
    eventHandler?: { rowSingleClick: Tap };
    setFilteredData?: Filter;
    renderer?: { handlerRegistryObj?: { rowSingleClick: Tap; setFilteredData: Filter } };
  };
  listData?: { getModifiedData?(): unknown };
  getModifiedData?(): unknown;
}

interface ListFamily {
  /** The elements of the rows have their index in this attribute. */
  rowAttribute: string;

  /** Does what a tap of the user would do. */
  tapRow(view: ListParts, row: Element, cells: Element[]): void;
  filter(view: ListParts, ...filters: Parameters<Filter>): void;
  modifiedData(view: ListParts): unknown;
}

const classicLists: ListFamily = {
  rowAttribute: 'data-grid-rowindex',

  tapRow: ({ renderer }, row, cells) => renderer?.eventHandler?.rowSingleClick(row, cells, false),
  filter: ({ renderer }, ...filters) => renderer?.setFilteredData?.(...filters),
  modifiedData: (view) => view.getModifiedData?.(),
};

const pagingLists: ListFamily = {
  rowAttribute: 'data-rowindex',

  tapRow: ({ renderer }, _, cells) =>
    renderer?.renderer?.handlerRegistryObj?.rowSingleClick(cells[0], cells, false),
  filter: ({ renderer }, ...filters) =>
    renderer?.renderer?.handlerRegistryObj?.setFilteredData(...filters),
  modifiedData: ({ listData }) => listData?.getModifiedData?.(),
};

export const listFamily = (viewType: string): ListFamily =>
  isClassicGrid(viewType) ? classicLists : pagingLists;
