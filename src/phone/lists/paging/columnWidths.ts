import type { Owner } from '#core/components/lifetime';
import { id } from '#core/values/ids';
import { sizeWatcher } from '#kit/document/elements/sizeWatcher';
import './columnWidths.css';

const longTable = 'vq-list-long';

const widthOf = (element: Element): number => element.getBoundingClientRect().width;

/** Returns whether a value continues beyond its cell, such as a long number, which never wraps. */
const isTooNarrow = (cell: Element): boolean => cell.scrollWidth > cell.clientWidth;

/**
 * Keeps the widths of the columns while a table grows. Otherwise the browser would measure all rows
 * again for each page that comes.
 */
export class ColumnWidths {
  /** Has one rule for each column. It is on the page only while the widths are kept. */
  private readonly rules = document.createElement('style');
  private readonly tableId = id();
  private readonly frame: HTMLElement;
  private frameWidth = 0;
  private readonly frameWatcher: ResizeObserver;
  /** The header changes when the user or business code hides, shows or moves a column. */
  private readonly headerWatcher = new MutationObserver(() => this.release());

  constructor(
    private readonly owner: Owner,
    private readonly table: HTMLTableElement,
  ) {
    this.frame = table.parentElement as HTMLElement;
    this.frameWatcher = sizeWatcher(owner, () => {
      if (this.frame.clientWidth !== this.frameWidth) this.release();
    });
    owner.own(() => this.release());
  }

  private get isKept(): boolean {
    return this.rules.isConnected;
  }

  /** Keeps the widths that the columns have now. */
  keep(): void {
    const { table, tableId, frame, headerWatcher } = this;
    const [header] = table.tHead?.rows ?? [];
    const width = widthOf(table);
    if (!header || width === 0 || this.isKept) return;
    this.frameWidth = frame.clientWidth;
    const cells = [...header.cells];
    const widths = cells.map(widthOf);
    const rules = widths.map(
      (one, index) => `.${tableId}>*>tr>:nth-child(${index + 1}){width:${one}px}`,
    );
    this.rules.textContent = `.${tableId}{width:${width}px}${rules.join('')}`;
    document.head.append(this.rules);
    table.classList.add(longTable, tableId);
    this.frameWatcher.observe(frame);
    headerWatcher.observe(header, { childList: true });
    for (const cell of cells) headerWatcher.observe(cell, { attributeFilter: ['class'] });
  }

  /** Lets the table find new widths if a value of the last rows is too wide for its column. */
  fit(count: number): void {
    if (!this.isKept) return;
    const rows = [...this.table.rows].slice(-count);
    // The browser lays out the rows now in any case, before it draws them.
    requestAnimationFrame(
      this.owner.whileAlive(() => {
        if (rows.some((row) => [...row.cells].some(isTooNarrow))) this.release();
      }),
    );
  }

  /** Lets all rows have a say in the widths again. */
  release(): void {
    if (!this.isKept) return;
    this.headerWatcher.disconnect();
    this.frameWatcher.disconnect();
    this.rules.remove();
    this.table.classList.remove(longTable, this.tableId);
  }
}
