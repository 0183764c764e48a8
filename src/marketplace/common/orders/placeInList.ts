import { $ } from '#kit/document/jquery';
import { getGlobal, removeGlobal, setGlobal } from '../session/sessionValues';

const key = 'orderListing_orderNo';

/** The order to which the list returns once it has drawn its rows. */
let returnsTo: string | null | undefined;

/** Remembers at which order the user leaves the list. */
export const rememberOrder = (orderNo = ''): void => setGlobal(key, orderNo);

/** The next time, the list opens at its top. */
export const forgetOrder = (): void => removeGlobal(key);

/** The list calls this when it opens. Later loads, as for another page, don't return to the order. */
export function beginReturn(): void {
  returnsTo = getGlobal(key);
  forgetOrder();
}

export function returnToOrder(list: HTMLElement): void {
  const link = $(list)
    .find('.order-summary-lnk')
    .filter((_, { dataset }) => dataset.orderNo === returnsTo);
  returnsTo = undefined;
  link.closest('.zav-order')[0]?.scrollIntoView({ block: 'center' });
}
