import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ViewType } from '#workspace/widgets/viewTypes';
import type { ListUtility } from './listUtility';

export interface ListViewOptions {
  utilityScope: ListUtility;
  /** The view draws into this element. */
  parent: HTMLElement;
  /** True for the list of a lookup field, which takes the record that the user picks. */
  isLookup: boolean;
  listMD: ViewMetadata;
}

type ListViewClass = new (options: ListViewOptions) => object;

const listViews = new Map<ViewType, ListViewClass>();

/** Called by the module of each type of view, with the class that draws it. */
export function registerListView(types: ViewType[], ListView: ListViewClass): void {
  for (const type of types) listViews.set(type, ListView);
}

export const findListView = (type?: ViewType): ListViewClass | undefined =>
  type && listViews.get(type);
