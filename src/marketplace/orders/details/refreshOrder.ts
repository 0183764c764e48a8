import { widgets } from '#workspace/widgets/widgets';
import type { OrderResult } from '../requests/answers';
import { showFailure } from '../requests/showFailure';
import { detailsId, dispatchesId } from './detailsApp';

/** Reloads the order in both widgets of its screen. */
export function refreshOrder(): void {
  for (const widgetId of [detailsId, dispatchesId]) widgets.getWidget(widgetId)?.refresh();
}

/** Shows why a step was refused, and how the order stands now. A colleague may have taken the step already. */
export function showOrderRefusal(result: OrderResult, otherwise: string): void {
  showFailure(result, otherwise);
  refreshOrder();
}
