import { afterPicture } from '#kit/document/page/afterPicture';
import type { GridPanel } from '../../../toolkit/grid/gridPanel';
import type { TableView } from '../../../toolkit/grid/tableView';
import type { GridStore } from '../store/gridStore';

type PagedGrid = GridPanel & { store: GridStore; view: TableView };

/** The next page is requested when the last rows are this close, in pixels. */
const nearEnd = 10;

/** Loads the next page of a list when the user has scrolled to its end, or the end is in sight already. */
export class PageLoader {
  /** The scroll position at which the last page was requested. */
  private lastTop = 0;
  /** The number of rows after the last page. */
  private lastCount = 0;

  constructor(private readonly grid: PagedGrid) {
    const { store } = grid;
    grid.on('bodyscroll', (_left: number, top: number) => this.follow(top));
    grid.listen(store, 'load', (_store, rows: unknown[], { add }) => {
      if (!add) this.lastTop = 0;
      // If a server sends the same records again, they must not be requested without end.
      const isLonger = rows.length > 0 && (!add || store.getCount() > this.lastCount);
      this.lastCount = store.getCount();
      // By the next picture the browser has laid out the rows, so reading their sizes costs nothing.
      if (isLonger) afterPicture(grid.whileAlive(() => this.fill()));
    });
    // After a failure the next scroll requests the page again.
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
    // At its end, a list of several pages requests one more time, since the server may have new records.
    const hasAskedAll = total < bufferSize || lastOptions?.params?.start === total;
    if (store.isOutdated || this.hasMore || !hasAskedAll) store.loadNextPage();
  }

  /** Loads further pages until the box is full, since the user can't scroll before. */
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
