import { EnableInlineEdit } from './inlineEdit';
import type { GridModel } from './recording';

/** The latest grid of each drawn table. */
const grids = new WeakMap<Element, EnableInlineEdit>();

export const cellsIn = (table: Element): NodeListOf<Element> =>
  table.querySelectorAll('[data-monitorChanges]');

/** Lets the user edit a drawn table, which then also shows the unsaved changes. */
export function editTable(table: Element, modelData: GridModel, widgetId: string) {
  const grid = new EnableInlineEdit({ containerElement: cellsIn(table), modelData, widgetId });
  grid.upDateScreenViewData();
  grids.set(table, grid);
  return grid;
}

/** Returns why a table can't be saved. It also scrolls to the first invalid cell, which may be far above the button. */
export function faultIn(table: Element): string | undefined {
  const grid = grids.get(table);
  if (!grid || grid.isFormValid()) return undefined;
  table.querySelector('.ErrMsg:not(:empty)')?.scrollIntoView({ block: 'center' });
  return grid.faultMessage;
}
