import { num } from '#core/values/numbers';
import {
  type LayoutDefinition,
  type WidgetEntry,
  widgetsOf,
} from '#metadata/holders/workspaces/definitions';

/** How a layout arranges its widgets, each of which names its column. */
export interface Arrangement {
  /** Holds the width of each column in per cent. A plain stack has no columns. */
  widths: number[];
  /** A carousel shows one widget or one column at a time. */
  carousel?: 'widgets' | 'columns';
}

/** Only a list with one value for each column counts. */
function sharesOf(columns: number, proportion = ''): number[] {
  const shares = proportion.split(',').map((share) => num(share, 0));
  const isWhole = proportion.includes(',') && shares.length === columns;
  return isWhole ? shares : Array(columns).fill(100 / columns);
}

const namesMiddle = ({ BLOCK_POSITION }: WidgetEntry): boolean =>
  Boolean(BLOCK_POSITION) && !['LEFT', 'RIGHT'].includes(BLOCK_POSITION ?? '');

export function arrangementOf(
  layoutType = '',
  proportion?: string,
  layout?: LayoutDefinition,
): Arrangement {
  switch (layoutType.trim().toUpperCase()) {
    case 'TWO-COLUMN':
      return { widths: sharesOf(2, proportion) };
    case 'THREE-COLUMN':
      return { widths: sharesOf(3, proportion) };
    case 'CAROUSEL':
      return { widths: [100], carousel: 'widgets' };
    case 'COLUMN-CAROUSEL': {
      const columns = widgetsOf(layout).some(namesMiddle) ? 3 : 2;
      return { widths: Array(columns).fill(100), carousel: 'columns' };
    }
    default:
      return { widths: [] };
  }
}

/** Returns the index of a widget's column. A widget that names no column is in the first. */
export function columnOf(blockPosition: string, columns: number): number {
  const positions = columns === 3 ? ['LEFT', 'CENTER', 'RIGHT'] : ['LEFT', 'RIGHT'];
  return columns < 2 ? 0 : Math.max(positions.indexOf(blockPosition), 0);
}
