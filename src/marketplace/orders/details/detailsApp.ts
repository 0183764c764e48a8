import type { WidgetApp } from '#workspace/contract/widgetApp';

export const detailsId = 'ORDER_SUM_FULL_APP';
export const dispatchesId = 'INVOICE_DETAILS_APP';

/** The handlers of the order's screen run on the widget's app. */
export type DetailsApp = Pick<WidgetApp, 'own'> & { elem: HTMLElement };
