import { MessageBus } from '#core/bus/messageBus';
import { globalEvents } from '#core/events/observable';
import { $ } from '#kit/document/jquery';
import type { LayoutContainerConfig } from '#workspace/contract/containers';
import { widgets } from '#workspace/widgets/widgets';
import { switchWidget } from '../../../common/lists/switchWidget';
import { leaveForOrder } from '../../../common/orders/leaveForOrder';
import { getInvoiceTarget } from './invoiceTarget';

const formId = 'INVOICE_FORM_APP';
const frameId = 'INVOICE_TEMPLATE_APP';

const placesOf = (...widgetIds: string[]): JQuery =>
  $(widgetIds.map((id) => `[data-widgetid="${id}"]`).join());

const column = (side: string): JQuery =>
  $(`[data-layout-id="ZAV_ORDER_SUM_SWS"][data-block-id="${side}"]`);

/** The form takes the whole width, in place of the summary and what stands beside it. */
function arrange(showsForm: boolean): void {
  placesOf('ORDER_SUMMARY_APP', 'INVOICE_CREATION_1').toggle(!showsForm);
  placesOf(formId, frameId).toggle(showsForm);
  column('left').toggle(!showsForm);
  for (const size of ['sm', 'md', 'lg']) {
    column('right')
      .toggleClass(`col-${size}-8`, !showsForm)
      .toggleClass(`col-${size}-12`, showsForm);
  }
}

/** Swaps the summary of the order and the form. The form begins anew for the chosen shipment. */
export function showHideApp(showsForm: boolean): void {
  arrange(showsForm);
  if (showsForm) globalEvents.raiseEvent('askForm');
}

/** A new place ends the form that stood in the old one, also one whose code is still loading. */
function restartForm(): void {
  const [place] = placesOf(formId);
  if (!place) return;
  const widgetContainer = place.cloneNode(false) as HTMLElement;
  $(place).replaceWith(widgetContainer);
  switchWidget({ sourceWidgetId: formId, targetWidgetId: formId, widgetContainer });
}

globalEvents.on('askForm', () => {
  restartForm();
  widgets.getWidget(frameId)?.refresh();
});

/** The places are there, and still empty. */
MessageBus.subscribe('LAYOUT_CHANGE', 'invoice', undefined, (workspace: LayoutContainerConfig) => {
  if (workspace.WORKSPACE_ID !== 'ZAV_ORDER_SUMMARY') return;
  const target = getInvoiceTarget();
  if (target) arrange(Boolean(target.shippingId));
  else leaveForOrder();
});

Object.assign(globalThis, { showHideApp });
