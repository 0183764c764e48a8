import { num } from '#core/values/numbers';

export type Side = 'left' | 'center' | 'right';

/** These layouts have named columns. All others only number their cells. */
const sides: Record<string, Side[]> = {
  STACK: ['left'],
  'TWO-COLUMN': ['left', 'right'],
  'THREE-COLUMN': ['left', 'center', 'right'],
};

const third = 33.33;
const evenShares: Record<string, number[]> = {
  STACK: [100],
  'TWO-COLUMN': [50, 50],
  'THREE-COLUMN': [third, third, third],
};

export const sidesOf = (layout: string): Side[] | undefined => sides[layout];

/** Returns the sides of a layout that gives only its number of columns. */
export const sidesByCount = (count: number): Side[] =>
  Object.values(sides).find(({ length }) => length === count) ?? ['left', 'center', 'right'];

/** Returns the percentages of a layout's columns. Metadata may give none, or too few. */
export function proportionsOf(layout: string, given?: string): number[] {
  const even = evenShares[layout] ?? [100];
  const shares = given ? given.split(',').map((share) => num(share, 0)) : even;
  return shares.length < even.length ? even : shares;
}

/**
 * Returns the index of a widget's cell. Positions beyond the last cell begin again at the first.
 */
export function cellAt(position: unknown, cells: number): number {
  const number = num(position, -1);
  return Number.isInteger(number) && number >= 0 ? (number + cells - 1) % cells : 0;
}

/** Puts each widget on the side that it names, or else on the side with the fewest widgets. */
export class SideBalance {
  private readonly counts: Map<Side, number>;

  constructor(sides: Side[]) {
    this.counts = new Map(sides.map((side) => [side, 0]));
  }

  take(blockPosition?: string): Side {
    const all = [...this.counts.keys()];
    const side = all.find((one) => one.toUpperCase() === blockPosition) ?? this.emptiest(all);
    this.counts.set(side, (this.counts.get(side) ?? 0) + 1);
    return side;
  }

  /**
   * If several columns are equally empty, the last of three is filled first, but the first of two.
   */
  private emptiest(all: Side[]): Side {
    const fewest = Math.min(...this.counts.values());
    const tied = all.filter((side) => this.counts.get(side) === fewest);
    return tied.at(all.length > 2 ? -1 : 0) as Side;
  }
}
