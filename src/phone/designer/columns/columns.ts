import type { Slot } from '#kit/designer/savedWorkspace';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { showDynamicWidget } from '#workspace/widgets/dynamicWidget';
import { element } from '../../layouts/columns/element';
import './columns.css';

/** Selects the slots, each of which holds one live widget of the workspace in the designer. */
export const slotSelector = '[data-item-id="dyv-widget"]';

export const layoutArea = (): JQuery => partWithId('dyv-container').find('.dyv-layoutcontainer');

/** The columns are read from the page, because several objects work on them. */
export const columnsShown = (): HTMLElement[] => layoutArea().find('.dyv-widgetcontainer').get();

export const slotsIn = (column: HTMLElement): Slot[] =>
  $(column)
    .find(slotSelector)
    .get()
    .map(({ dataset }) => ({ widgetId: dataset.widgetId }));

/** Returns the widgets in the order of the columns, and from top to bottom. */
export const widgetsShown = (): string[] =>
  columnsShown()
    .flatMap(slotsIn)
    .flatMap(({ widgetId }) => widgetId ?? []);

export const removeSlots = (): JQuery => $(slotSelector).remove();

/** Adds the slot to the end of the column, and draws its widget there. */
export function fillSlot(column: Element | undefined, slot: HTMLElement, widgetId: string): void {
  column?.append(slot);
  showDynamicWidget({ renderTo: 'CUSTOM', widgetId, containerPanel: slot });
}

export function addWidget(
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

/** Distributes the widgets among the columns in turn. They replace all others. */
export function dealWidgets(widgetIds: string[]): void {
  removeSlots();
  const columns = columnsShown();
  for (const [index, widgetId] of widgetIds.entries()) {
    addWidget(columns[index % columns.length], widgetId, index);
  }
}
