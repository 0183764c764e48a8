import { $ } from '#kit/document/jquery';
import { switchWidget } from '../../common/lists/switchWidget';

/** Names the places that the dashboard makes for the widgets of one officer. */
export const places = {
  counters: 'filtered-dceoTmplApp',
  grid: 'filtered-dceoGridApp',
  recommendations: 'filtered-recommendation',
};

export const placeNamed = (itemId: string) =>
  document.querySelector<HTMLElement>(`[data-item-id="${itemId}"]`);

/** A widget ends with its place. */
export const removePlace = (itemId: string): void => void $(placeNamed(itemId) ?? []).remove();

/** Shows a widget in a place of its own at the end of an element. */
export function showInPlace(itemId: string, widgetId: string, parent: Element | null): void {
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
