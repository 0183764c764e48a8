import { MessageBus } from '#core/bus/messageBus';
import { globalEvents } from '#core/events/observable';
import { $ } from '#kit/document/jquery';
import type { LayoutContainerConfig } from '#workspace/contract/containers';
import { widgets } from '#workspace/widgets/widgets';
import { switchWidget } from '../../../common/lists/switchWidget';
import { leaveForOrder } from '../../../common/orders/leaveForOrder';
import { getInvoiceTarget, takeInvoiced } from './invoiceTarget';

const formId = 'INVOICE_FORM_APP';
const frameId = 'INVOICE_TEMPLATE_APP';

const hostsOf = (...widgetIds: string[]): JQuery =>
  $(widgetIds.map((id) => `[data-widgetid="${id}"]`).join());

const column = (side: string): JQuery =>
  $(`[data-layout-id="ZAV_ORDER_SUM_SWS"][data-block-id="${side}"]`);

/** The form takes the whole width. The summary and the column beside it are hidden then. */
function arrange(showsForm: boolean): void {
  hostsOf('ORDER_SUMMARY_APP', 'INVOICE_CREATION_1').toggle(!showsForm);
  hostsOf(formId, frameId).toggle(showsForm);
  column('left').toggle(!showsForm);
  for (const size of ['sm', 'md', 'lg']) {
    column('right')
      .toggleClass(`col-${size}-8`, !showsForm)
      .toggleClass(`col-${size}-12`, showsForm);
  }
}

/** Shows either the summary of the order or the form. The form starts anew for the chosen shipment. */
export function showHideApp(showsForm: boolean): void {
  arrange(showsForm);
  if (showsForm) globalEvents.raiseEvent('askForm');
}

/** Replaces the form's element. That ends the earlier form, even if its code is still loading. */
function restartForm(): void {
  const [host] = hostsOf(formId);
  if (!host) return;
  const widgetContainer = host.cloneNode(false) as HTMLElement;
  $(host).replaceWith(widgetContainer);
  switchWidget({ sourceWidgetId: formId, targetWidgetId: formId, widgetContainer });
}

globalEvents.on('askForm', () => {
  restartForm();
  widgets.getWidget(frameId)?.refresh();
});

/** At this moment the elements of the widgets are there, but still empty. */
MessageBus.subscribe('LAYOUT_CHANGE', 'invoice', undefined, (workspace: LayoutContainerConfig) => {
  if (workspace.WORKSPACE_ID !== 'ZAV_ORDER_SUMMARY') return;
  const target = getInvoiceTarget();
  if (target) arrange(Boolean(target.shippingId));
  else if (takeInvoiced()) leaveForOrder();
  else leaveForOrder('Choose an order first. Its details lead to a new invoice.');
});

Object.assign(globalThis, { showHideApp });
