import type { WidgetApp } from '#workspace/contract/widgetApp';

/** The handlers of the order lists run on the widget's app. */
export type OrderListApp = Pick<WidgetApp, 'WIDGET_ID' | 'renderer'> & { elem: HTMLElement };

/** The list passes one of these for each row that it has drawn. */
export interface DrawnRow {
  /** The list's body. */
  elem: HTMLElement;
  isLastRecord: boolean;
  recordIndex: number;
}
