import { EnableInlineEdit } from './inlineEdit';
import type { GridModel } from './recording';

/** Holds the latest grid over each drawn table. */
const grids = new WeakMap<Element, EnableInlineEdit>();

export const cellsIn = (table: Element): NodeListOf<Element> =>
  table.querySelectorAll('[data-monitorChanges]');

/** Lets the user edit a drawn table, and shows in it what is not saved yet. */
export function editTable(table: Element, modelData: GridModel, widgetId: string): void {
  const grid = new EnableInlineEdit({ containerElement: cellsIn(table), modelData, widgetId });
  grid.upDateScreenViewData();
  grids.set(table, grid);
}

/** Says why a table can't be saved. The first faulty cell may lie far above the button, so it is shown. */
export function faultIn(table: Element): string | undefined {
  const grid = grids.get(table);
  if (!grid || grid.isFormValid()) return undefined;
  table.querySelector('.ErrMsg:not(:empty)')?.scrollIntoView({ block: 'center' });
  return grid.faultMessage;
}
