import { $ } from '#kit/document/jquery';
import { switchWidget } from '../../common/lists/switchWidget';

/** The elements that the dashboard adds for the widgets of one officer. */
export const slots = {
  counters: 'filtered-dceoTmplApp',
  grid: 'filtered-dceoGridApp',
  recommendations: 'filtered-recommendation',
};

export const findSlot = (itemId: string) =>
  document.querySelector<HTMLElement>(`[data-item-id="${itemId}"]`);

/** Also ends the widget in the slot. */
export const removeSlot = (itemId: string): void => void $(findSlot(itemId) ?? []).remove();

/** Shows a widget in a slot of its own at the end of an element. */
export function showInSlot(itemId: string, widgetId: string, parent: Element | null): void {
  if (!parent) return;
  const widgetContainer = document.createElement('div');
  widgetContainer.dataset.itemId = itemId;
  parent.append(widgetContainer);
  switchWidget({
    sourceWidgetId: widgetId,
    targetWidgetId: widgetId,
    widgetContainer,
    headerInd: true,
  });
}
