/** What the handlers use of the widget's app, which each binding makes in its own way. */
export interface ListApp {
  WIDGET_ID: string;
  elem: HTMLElement;
  renderer?: { renderer?: { actionParams?: { currentPage?: number } } };
}

/** One of these comes for each row that was drawn. */
export interface DrawnRow {
  /** The list's body. */
  elem: HTMLElement;
  isLastRecord: boolean;
  recordIndex: number;
}
