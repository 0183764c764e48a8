import { widgets } from '#workspace/widgets/widgets';
import { detailsId, dispatchesId } from './detailsApp';

/** Reloads the order in both widgets of its screen. */
export function refreshOrder(): void {
  for (const widgetId of [detailsId, dispatchesId]) widgets.getWidget(widgetId)?.refresh();
}
