/** A list that both contenders show. */
export interface Shape {
  pageSize: number;
  /** False for a table, which grows with each page. Cards are drawn from a row template, one page at a time. */
  isCards: boolean;
}

/** Each step resolves when its rows are on the page. */
export interface List {
  open(): Promise<unknown>;
  nextPage(): Promise<unknown>;
  scrollToLastRow(): unknown;
  /** Requests the first page, sorted by the numbers in descending order. */
  sort(): Promise<unknown>;
  /** Returns the numbers of the records that the list holds. */
  numbers(): string[];
  /** Returns the rows that are drawn. The peer draws only those near the screen. */
  rows(): Element[];
  close(): void;
}

export type Contender = (elem: HTMLElement, shape: Shape) => List;
