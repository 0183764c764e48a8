import type { HelperOptions } from 'handlebars';
import { elementWithId } from '../document/markup/controls';
import type { Cell } from '../lists/rowRecords';

/** Renders the block and gives its first element an attribute. */
const markFirst = (attribute: string) =>
  function (this: unknown, { fn }: HelperOptions): string {
    return fn(this).replace(/<[a-z][^\s/>]*/i, `$& ${attribute}="true"`);
  };

/** Row templates call these helpers to read their cells, answer taps and number their rows. */
export const rowHelpers = {
  setSingleClick: markFirst('data-single-click'),
  setLongTap: markFirst('data-context-click'),

  /**
   * Lets its block read a record's values by name instead of by column index. With
   * `{{#namedCells record "order" "number total"}}`, `order.total` is `record.1.VALUE`.
   */
  namedCells(this: object, cells: Cell[], as: string, names: string, { fn }: HelperOptions) {
    const values = names
      .trim()
      .split(/\s+/)
      .map((name, index) => [name, cells[index]?.VALUE]);
    return fn({ ...this, [as]: Object.fromEntries(values) });
  },

  /** Returns the index of a row that is added below those in the element with the given id. */
  incrIndex({ hash, data }: HelperOptions): number {
    const shown = elementWithId(hash.id)?.querySelectorAll<HTMLElement>('[data-row-index]');
    const last = shown?.[shown.length - 1];
    return last ? Number.parseInt(last.dataset.rowIndex ?? '', 10) + data.index + 1 : data.index;
  },
};
