import { decode } from '#core/values/encoding';
import { $ } from '#kit/document/jquery';
import { missingStep } from '#kit/windows/missingStep';
import { isListView } from '#workspace/contract/listView';
import '../../common/screens/trackingBars';
import { setGlobal } from '../../common/session/sessionValues';
import { zav } from '../../common/zav';
import '../controls/detailToggles';
import { openOrder } from '../../common/orders/openOrder';
import { isUserAllowed } from '../../common/orders/userCheck';
import type { DrawnRow, ListApp } from './listApp';
import { filterByStage } from './listFilters';

declare global {
  /** Shows what has come of signing a contract. */
  var showeSignResponse: ((result: unknown) => void) | undefined;
}

/** The page for signing leaves its result in a storage that it shares with this one. */
function showSigningResult(): void {
  const key = 'conesignresp';
  const text = sessionStorage.getItem(key) ?? localStorage.getItem(key);
  if (text) globalThis.showeSignResponse?.(decode(text));
}

/** The way back leads to the page that the user leaves. */
function leaveForOrder({ dataset }: HTMLElement, { renderer: list }: ListApp): void {
  setGlobal('orderListing_pageNo', isListView(list) ? list.getCurrentPage() : 1);
  openOrder(dataset.orderNo ?? '');
}

/** Lists the actions on an order, by the class of their controls. */
const actions: [controls: string, run: (control: HTMLElement, app: ListApp) => void][] = [
  ['.order-summary-lnk, .track-order-btn, .process-order-btn', leaveForOrder],
  ['.accept-order-btn', () => missingStep('The acceptance of orders', true)],
  ['.decline-order-btn', () => missingStep('The rejection of orders', true)],
  [
    '.btn-gray.order-cancellationRequest-btn',
    () => missingStep('The answer to a cancellation', true),
  ],
];

/** Makes the rows of the list work, once the last of them is there. */
export function attachListenersOnTemplLoad(
  _widgetId: string,
  { elem, isLastRecord }: DrawnRow,
  app: ListApp,
): void {
  if (!isLastRecord) return;
  zav.enableProductDetailsToggle.call(app);
  zav.enableWowProductTracking();
  const list = $(elem).off('.orders');
  for (const [controls, run] of actions) {
    list.on('click.orders', controls, ({ currentTarget }) => {
      if (isUserAllowed()) run(currentTarget, app);
    });
  }
  list.on('change.orders', '[data-item-id="selectionType"]', ({ currentTarget }) =>
    filterByStage(currentTarget),
  );
  showSigningResult();
}
