import { type Side, SideBalance } from '#kit/layouts/columns';
import { element, fullWidth, widthOf } from './element';

/**
 * One to three columns. Each has the name of its side, by which screens and the designer find it.
 */
export class SideColumns {
  readonly columns: HTMLElement[];
  private readonly balance: SideBalance;

  constructor(
    private readonly sides: Side[],
    cells: number[],
    layoutId: string,
  ) {
    this.balance = new SideBalance(sides);
    const isStack = sides.length === 1;
    this.columns = sides.map((side, position) =>
      element('div', {
        ...(isStack && { id: 'content-block' }),
        class: isStack
          ? `STACK-COLUMN ${fullWidth}`
          : `content-${side} ${widthOf(cells[position])}`,
        'data-block-id': side,
        'data-layout-id': layoutId,
      }),
    );
  }

  add(widget: Element, { BLOCK_POSITION }: { BLOCK_POSITION?: string }): void {
    this.columns[this.sides.indexOf(this.balance.take(BLOCK_POSITION))]?.append(widget);
  }
}
