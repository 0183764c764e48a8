/** Describes a list that both contenders show. */
export interface Shape {
  pageSize: number;
  /** A table grows with each page. Cards are drawn from a row template, one page at a time. */
  isCards: boolean;
}

/** Each step is done once its rows are in the page. */
export interface List {
  open(): Promise<unknown>;
  nextPage(): Promise<unknown>;
  scrollToLastRow(): unknown;
  /** Asks for the first page in the descending order of the numbers. */
  sort(): Promise<unknown>;
  /** Returns the numbers of the records that the list holds. */
  numbers(): string[];
  /** Returns the rows that are drawn. The peer draws only those near the screen. */
  rows(): Element[];
  close(): void;
}

export type Contender = (elem: HTMLElement, shape: Shape) => List;
