export interface CellPosition {
  /** The elements in one column, from top to bottom. */
  column: HTMLElement[];
  rowIndex: number;
}

const measure = (element: HTMLElement) => {
  const { left, top } = element.getBoundingClientRect();
  return { element, left: Math.round(left), top };
};

/** Finds elements by their position on the screen. Hidden elements have none. */
export class CellTable {
  private readonly cells: ReturnType<typeof measure>[];

  constructor(elements: HTMLElement[]) {
    this.cells = elements.filter((element) => element.getClientRects().length > 0).map(measure);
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
