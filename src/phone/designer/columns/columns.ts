import type { Slot } from '#kit/designer/savedWorkspace';
import { $ } from '#kit/document/jquery';
import { showDynamicWidget } from '#workspace/widgets/dynamicWidget';
import { element } from '../../layouts/columns/element';
import './columns.css';

/** Holds one live widget of the workspace that is being designed. */
export const slotSelector = '[data-item-id="dyv-widget"]';

export const layoutArea = (): JQuery => $('#dyv-container .dyv-layoutcontainer');

/** The layout is read from the page, because more than one object works on it. */
export const columnsShown = (): HTMLElement[] => layoutArea().find('.dyv-widgetcontainer').get();

export const slotsIn = (column: HTMLElement): Slot[] =>
  $(column)
    .find(slotSelector)
    .get()
    .map(({ dataset }) => ({ widgetId: dataset.widgetId }));

/** Returns the widgets from the top of the first column to the bottom of the last. */
export const placedWidgets = (): string[] =>
  columnsShown()
    .flatMap(slotsIn)
    .flatMap(({ widgetId }) => widgetId ?? []);

export const removeSlots = (): JQuery => $(slotSelector).remove();

/** Puts the slot at the end of the column and draws its widget in it. */
export function fillSlot(column: Element | undefined, slot: HTMLElement, widgetId: string): void {
  column?.append(slot);
  showDynamicWidget({ renderTo: 'CUSTOM', widgetId, containerPanel: slot });
}

export function placeWidget(
  column: Element | undefined,
  widgetId: string,
  index: number,
  position: unknown = index + 1,
): void {
  const slot = element('div', {
    id: `dyv-widget-${index}`,
    'data-item-id': 'dyv-widget',
    'data-widget-id': widgetId,
    'data-widget-position': position,
  });
  fillSlot(column, slot, widgetId);
}

/** Deals the widgets out over the columns in turn. They take the place of all others. */
export function dealWidgets(widgetIds: string[]): void {
  removeSlots();
  const columns = columnsShown();
  for (const [index, widgetId] of widgetIds.entries()) {
    placeWidget(columns[index % columns.length], widgetId, index);
  }
}
