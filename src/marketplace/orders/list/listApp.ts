import type { WidgetApp } from '#workspace/contract/widgetApp';

/** The handlers of the order lists run on the widget's app. */
export type ListApp = Pick<WidgetApp, 'WIDGET_ID' | 'renderer'> & { elem: HTMLElement };

/** One of these comes for each row that was drawn. */
export interface DrawnRow {
  /** This is the list's body. */
  elem: HTMLElement;
  isLastRecord: boolean;
  recordIndex: number;
}
