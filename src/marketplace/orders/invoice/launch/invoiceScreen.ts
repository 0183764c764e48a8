import { MessageBus } from '#core/bus/messageBus';
import { globalEvents } from '#core/events/observable';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutContainerConfig } from '#workspace/contract/containers';
import { widgets } from '#workspace/widgets/widgets';
import { switchWidget } from '../../../common/lists/switchWidget';
import { leaveForOrder } from '../../../common/orders/leaveForOrder';
import { settleInvoiceTarget, takeInvoiced } from './invoiceTarget';

const workspaceId = 'ZAV_ORDER_SUMMARY';
const layoutId = 'ZAV_ORDER_SUM_SWS';
const formId = 'INVOICE_FORM_APP';
const frameId = 'INVOICE_TEMPLATE_APP';

const hostsOf = (...widgetIds: string[]): JQuery =>
  $(widgetIds.map((id) => `[data-widgetid="${id}"]`).join());

const column = (side: string): JQuery =>
  $(`[data-layout-id="${layoutId}"][data-block-id="${side}"]`);

/** The elements of the widgets that start once their column is shown. */
let postponed: HTMLElement[] = [];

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

/** Replaces the element of a widget. That ends the widget, even if its code is still loading. */
function renewElement(host: HTMLElement): HTMLElement {
  const element = host.cloneNode(false) as HTMLElement;
  $(host).replaceWith(element);
  return element;
}

function startPostponed(): void {
  const App = vq.lib.app;
  for (const elem of postponed.splice(0)) {
    const { widgetid = '' } = elem.dataset;
    const record = workspaceMetadata.getAppByLayoutId(workspaceId, layoutId, widgetid);
    if (App && record) new App({ elem, LAYOUT_ID: layoutId, PORTLET_REQ: true, ...record });
  }
}

/** The column that the form hides may list hundreds of products, so it doesn't load together with the form. */
function openWithForm(): void {
  arrange(true);
  postponed = column('left').find('[data-widgetid]').toArray().map(renewElement);
}

/** Shows either the summary of the order or the form. The form starts anew for the chosen shipment. */
export function showHideApp(showsForm: boolean): void {
  arrange(showsForm);
  if (showsForm) globalEvents.raiseEvent('askForm');
  else startPostponed();
}

function restartForm(): void {
  const [host] = hostsOf(formId);
  if (!host) return;
  const widgetContainer = renewElement(host);
  switchWidget({ sourceWidgetId: formId, targetWidgetId: formId, widgetContainer });
}

globalEvents.on('askForm', () => {
  restartForm();
  widgets.getWidget(frameId)?.refresh();
});

/** At this moment the elements of the widgets are there, but still empty. */
MessageBus.subscribe('LAYOUT_CHANGE', 'invoice', undefined, (workspace: LayoutContainerConfig) => {
  if (workspace.WORKSPACE_ID !== workspaceId) return;
  postponed = [];
  const target = settleInvoiceTarget();
  if (target?.shippingId) openWithForm();
  else if (target) arrange(false);
  else if (takeInvoiced()) leaveForOrder();
  else leaveForOrder('Choose an order first. Its details lead to a new invoice.');
});

Object.assign(globalThis, { showHideApp });
