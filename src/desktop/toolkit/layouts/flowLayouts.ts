import { sizeText } from '../base/sizes';
import { anchorWidth } from './anchors';
import { Layout, registerLayout } from './layout';
import './layouts.css';

/** The only child fills the container. */
class FitLayout extends Layout {}

/** Children stand below one another, as wide as their `anchor` says: "60%", or "-20" for 20 pixels less. */
export class AnchorLayout extends Layout {
  protected override arrange(): void {
    this.describe(({ anchor }) => ({ '--width': anchorWidth(anchor) }));
  }
}

/** Children stand side by side, and share the room by their `flex`. */
class RowLayout extends Layout {
  pack?: 'start' | 'center' | 'end';
  align?: 'start' | 'center' | 'end' | 'stretch';

  protected override arrange(): void {
    const { style } = this.container.contentElement;
    style.justifyContent = this.pack ?? '';
    style.alignItems = this.align ?? '';
    this.describe(({ flex }) => ({ '--flex': flex ? `${flex} 1 0` : 'none' }));
  }
}

/** The same for children below one another. */
class PileLayout extends RowLayout {}

/** The `columnWidth` of a child is a share of the width that is left by children with a width of their own. */
class ColumnLayout extends Layout {
  protected override arrange(): void {
    const { items } = this.container;
    const shares = items.reduce((sum, { columnWidth = 0 }) => sum + columnWidth, 0);
    // The shares of three thirds may add up to slightly more than 1.
    const isWrapped = !shares || shares > 1.001;
    const fixed = items.map(({ columnWidth, width }) => (columnWidth ? '' : sizeText(width)));
    const rest = ['100%', ...fixed.filter(Boolean)].join(' - ');
    this.container.contentElement.classList.toggle('vq-wrapped', isWrapped);
    this.describe(({ columnWidth: share }) => {
      if (!share) return { '--flex': 'none' };
      return { '--flex': isWrapped ? `0 0 calc((${rest}) * ${share})` : `${share} 1 0` };
    });
  }
}

/** Children stand in reading order in so many `columns`, or in one row. */
class TableLayout extends Layout {
  columns?: number;

  protected override arrange(): void {
    const { columns } = this;
    const { style } = this.container.contentElement;
    style.gridTemplateColumns = columns ? `repeat(${columns}, auto)` : '';
    style.gridAutoFlow = columns ? 'row' : 'column';
    this.describe(({ colspan = 1, rowspan = 1 }) => ({
      '--colspan': String(colspan),
      '--rowspan': String(rowspan),
    }));
  }
}

registerLayout('fit', FitLayout);
registerLayout('anchor', AnchorLayout);
registerLayout('row', RowLayout);
registerLayout('pile', PileLayout);
registerLayout('column', ColumnLayout);
registerLayout('table', TableLayout);
