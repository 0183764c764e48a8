export interface CellPosition {
  /** Holds the elements in one line from top to bottom. */
  column: HTMLElement[];
  rowIndex: number;
}

const place = (element: HTMLElement) => {
  const { left, top } = element.getBoundingClientRect();
  return { element, left: Math.round(left), top };
};

/** Elements by where they stand on the screen. Hidden ones stand nowhere. */
export class CellTable {
  private readonly cells: ReturnType<typeof place>[];

  constructor(elements: HTMLElement[]) {
    this.cells = elements.filter((element) => element.getClientRects().length > 0).map(place);
  }

  findPosition(element: HTMLElement): CellPosition {
    const left = this.cells.find((cell) => cell.element === element)?.left;
    const column = this.cells
      .filter((cell) => cell.left === left)
      .sort((one, other) => one.top - other.top)
      .map((cell) => cell.element);
    return { column, rowIndex: column.indexOf(element) };
  }
}
