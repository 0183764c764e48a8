import { afterPicture } from '#kit/document/afterPicture';
import type { GridPanel } from '../../../toolkit/grid/gridPanel';
import type { TableView } from '../../../toolkit/grid/tableView';
import type { GridStore } from '../store/gridStore';

type PagedGrid = GridPanel & { store: GridStore; view: TableView };

/** The next page is asked for when the last rows are this close, in pixels. */
const nearEnd = 10;

/** Asks for the next page of a list when the user has scrolled to its end, or sees the end already. */
export class PageLoader {
  /** The user has scrolled as far as this for the last page. */
  private lastTop = 0;
  /** The list had so many rows after the last page. */
  private lastCount = 0;

  constructor(private readonly grid: PagedGrid) {
    const { store } = grid;
    grid.on('bodyscroll', (_left: number, top: number) => this.follow(top));
    grid.listen(store, 'load', (_store, rows: unknown[], { add }) => {
      if (!add) this.lastTop = 0;
      // A server that sends the same records again would be asked for them without end.
      const isLonger = rows.length > 0 && (!add || store.getCount() > this.lastCount);
      this.lastCount = store.getCount();
      // The browser has laid out the rows by then, and is asked for nothing in between.
      if (isLonger) afterPicture(grid.whileAlive(() => this.fill()));
    });
    // The next scroll asks again.
    grid.listen(store, 'loadexception', () => {
      this.lastTop = 0;
    });
    grid.on('resize', () => this.fill());
  }

  private follow(top: number): void {
    const { scrollHeight, clientHeight } = this.grid.view.element;
    const isNearEnd = top > scrollHeight - clientHeight - nearEnd;
    const { store } = this.grid;
    if (store.isLoading || top === this.lastTop || !isNearEnd) return;
    this.lastTop = top;
    const { pagedTotal: total, bufferSize, lastOptions } = store;
    // A long list asks once more at its end, since the server may have more by now.
    const hasAskedAll = total < bufferSize || lastOptions?.params?.start === total;
    if (store.isOutdated || this.hasMore || !hasAskedAll) store.loadNextPage();
  }

  /** Nobody can scroll to the end of a page that doesn't fill the box. */
  private fill(): void {
    const { store, view } = this.grid;
    const { scrollHeight, clientHeight } = view.element;
    const isFilled = clientHeight === 0 || scrollHeight > clientHeight;
    if (!isFilled && !store.isLoading && this.hasMore) store.loadNextPage();
  }

  private get hasMore(): boolean {
    const { pagedCount, pagedTotal } = this.grid.store;
    return pagedCount > 0 && pagedCount < pagedTotal;
  }
}
