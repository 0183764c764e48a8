import type { Owner } from '#core/components/lifetime';
import { id } from '#core/values/ids';
import { sizeWatcher } from '#kit/document/sizeWatcher';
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
  /** Has one rule for each column. */
  private readonly rules = document.createElement('style');
  private readonly tableId = id();
  /** The header changes when the user or business code hides, shows or moves a column. */
  private readonly headerWatcher = new MutationObserver(() => this.release());
  private frameWidth = 0;

  constructor(
    private readonly owner: Owner,
    private readonly table: HTMLTableElement,
  ) {
    table.classList.add(this.tableId);
    document.head.append(this.rules);
    owner.own(() => {
      this.headerWatcher.disconnect();
      this.rules.remove();
    });
    const frame = table.parentElement as HTMLElement;
    sizeWatcher(owner, () => {
      if (frame.clientWidth !== this.frameWidth) this.release();
    }).observe(frame);
  }

  /** Keeps the widths that the columns have now. */
  keep(): void {
    const { table, tableId } = this;
    const [header] = table.tHead?.rows ?? [];
    const width = widthOf(table);
    if (!header || width === 0 || table.classList.contains(longTable)) return;
    this.frameWidth = table.parentElement?.clientWidth ?? 0;
    const cells = [...header.cells];
    const widths = cells.map(widthOf);
    const rules = widths.map(
      (one, index) => `.${tableId}>*>tr>:nth-child(${index + 1}){width:${one}px}`,
    );
    this.rules.textContent = `.${tableId}{width:${width}px}${rules.join('')}`;
    table.classList.add(longTable);
    this.headerWatcher.observe(header, { childList: true });
    for (const cell of cells) this.headerWatcher.observe(cell, { attributeFilter: ['class'] });
  }

  /** Lets the table find new widths if a value of the last rows is too wide for its column. */
  fit(count: number): void {
    if (!this.table.classList.contains(longTable)) return;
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
    if (!this.table.classList.contains(longTable)) return;
    this.headerWatcher.disconnect();
    this.rules.textContent = '';
    this.table.classList.remove(longTable);
  }
}
