import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { whenLoaded } from '#kit/windows/failedModule';
import { isListView } from '#workspace/contract/listView';
import { askForPage } from '../../common/lists/listHook';
import { publishOperations } from '../../common/publishOperations';
import { guardTaps } from '../../common/screens/tapGuard';
import '../../common/screens/trackingBars';
import { getGlobal, setGlobal } from '../../common/session/sessionValues';
import { zav } from '../../common/zav';
import '../controls/detailToggles';
import { openOrder } from '../../common/orders/openOrder';
import { rememberOrder } from '../../common/orders/placeInList';
import { isUserAllowed } from '../../common/orders/userCheck';
import type { DrawnRow, OrderListApp } from './listApp';
import { filterByStage } from './listFilters';

type RowAction = (control: HTMLElement, app: OrderListApp) => unknown;

/** The page for signing writes its result into a storage that it shares with this page. */
async function showSigningResult(): Promise<void> {
  const key = 'conesignresp';
  const text = sessionStorage.getItem(key) ?? localStorage.getItem(key);
  if (!text) return;
  const { showStoredResult } = await import('../signing/signingResult');
  showStoredResult(text);
}

/** The phone's back key also returns to the same page of the list. */
const leaveForOrder: RowAction = ({ dataset }, { WIDGET_ID }) => {
  askForPage(WIDGET_ID, getGlobal('orderListing_pageNo'));
  return openOrder(dataset.orderNo ?? '');
};

/** These steps share most of their code. */
const decision =
  (name: 'acceptOrder' | 'declineOrder' | 'answerCancellation'): RowAction =>
  (button, { WIDGET_ID }) =>
    whenLoaded(name, import('../decisions'), (code) => code[name](button, WIDGET_ID));

const searchOther: RowAction = ({ dataset }, { WIDGET_ID }) =>
  whenLoaded(
    'The search in the other list',
    import('../otherOffering/searchOtherList'),
    ({ searchOtherList }) => searchOtherList(WIDGET_ID, dataset.text ?? ''),
  );

/** The steps of an order, by the classes of their controls. */
const steps: [controls: string, step: RowAction][] = [
  ['.order-summary-lnk, .track-order-btn, .process-order-btn', leaveForOrder],
  ['.accept-order-btn', decision('acceptOrder')],
  ['.decline-order-btn', decision('declineOrder')],
  ['.btn-gray.order-cancellationRequest-btn', decision('answerCancellation')],
  ['.search-other-btn', searchOther],
];

/** Runs one step at a time. Meanwhile the buttons beside the tapped one are disabled. */
async function take(step: RowAction, control: HTMLElement, app: OrderListApp): Promise<void> {
  const { renderer: list, elem } = app;
  const beside = $(control).siblings<HTMLButtonElement>('button');
  await guardTaps([elem, control, ...beside], async () => {
    // On a slow line the user may have left the list before the answer.
    if (!(await isUserAllowed()) || !control.isConnected) return;
    // These steps leave the list, and the user comes back to this order.
    rememberOrder(control.dataset.orderNo);
    setGlobal('ordersAppName', app.WIDGET_ID);
    setGlobal('orderListing_pageNo', isListView(list) ? list.getCurrentPage() : 1);
    await step(control, app);
  });
}

/** Adds the handlers for the rows of the list after the last one has been drawn. */
function addListeners(
  _widgetId: string,
  { elem, isLastRecord }: DrawnRow,
  app: OrderListApp,
): void {
  if (!isLastRecord) return;
  zav.enableProductDetailsToggle.call(app);
  zav.enableWowProductTracking();
  const list = $(elem).off('.orders');
  for (const [controls, step] of steps) {
    listen(pageOwner, list, 'click.orders', controls, ({ currentTarget }) => {
      void take(step, currentTarget, app);
    });
  }
  listen(pageOwner, list, 'change.orders', '[data-item-id="selectionType"]', ({ currentTarget }) =>
    filterByStage(currentTarget),
  );
  void showSigningResult();
}

export const { attachListenersOnTemplLoad } = publishOperations({
  attachListenersOnTemplLoad: addListeners,
});
