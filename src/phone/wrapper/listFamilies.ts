import type { ListSettings } from '#kit/lists/listSettings';
import { isClassicGrid } from '#workspace/widgets/viewTypes';

type Filter = (columns: object[], values: object[][]) => void;
/** The last argument has no meaning. */
type Tap = (index: unknown, cells: unknown, unused: false) => void;

/**
 * Business code uses the phone's two families of lists in the same way, but they name these members
 * differently.
 */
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
  /** The attribute with the index of a row. */
  rowAttribute: string;

  /** Does the same as a tap of the user. */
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
