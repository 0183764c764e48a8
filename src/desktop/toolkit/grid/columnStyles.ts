import { id } from '#core/values/ids';
import type { Emitter } from '../base/emitter';
import type { Column } from './column';
import { type ColumnModel, cellFrame } from './columnModel';

/** A side may come from metadata, and stands in a rule of the page. */
const sides = ['start', 'center', 'end'];

/** Shows where the columns begin that scroll. */
const lockedEdge = 'border-inline-end:1px solid var(--field-line);';

/**
 * Gives each column of a grid one style rule. So a change of its width or place reaches all cells at once, and
 * no code walks over them.
 */
export class ColumnStyles {
  /** Sets the width of the table. */
  readonly tableClass = id();
  /** Is covered by the locked columns, wherever the others have scrolled. */
  lockedWidth = 0;
  private readonly sheet = new CSSStyleSheet();
  private readonly classes = new WeakMap<Column, string>();
  private isWaiting = false;

  constructor(owner: Emitter) {
    const { sheet } = this;
    document.adoptedStyleSheets.push(sheet);
    owner.own(() => {
      document.adoptedStyleSheets = document.adoptedStyleSheets.filter((other) => other !== sheet);
    });
  }

  /** Returns the class of the column's cells. Cells of a grid inside of this one have others. */
  classOf(column: Column): string {
    const known = this.classes.get(column) ?? id();
    this.classes.set(column, known);
    return known;
  }

  /** A column that the user is resizing has another width for the moment. */
  write(model: ColumnModel, resized?: { column: number; width: number }): void {
    if (this.isWaiting) return;
    const lockedCount = model.getLockedCount();
    let offset = 0;
    this.lockedWidth = 0;
    const rules = model.columns.map((column, position) => {
      const name = this.classOf(column);
      if (column.hidden) return `.${name}{display:none}`;
      const width = position === resized?.column ? resized.width : column.width;
      const box = width + cellFrame;
      const side = sides.includes(column.align ?? '') ? `text-align:${column.align};` : '';
      const edge = position === lockedCount - 1 ? lockedEdge : '';
      const place =
        position < lockedCount ? `position:sticky;inset-inline-start:${offset}px;z-index:1;` : '';
      offset += box;
      if (position < lockedCount) this.lockedWidth = offset;
      return `.${name}{width:${box}px;${side}${place}${edge}}`;
    });
    this.sheet.replaceSync(`.${this.tableClass}{width:${offset}px}${rules.join('')}`);
  }

  /** Writes the rules after several changes, not after each. */
  writeOnce(model: ColumnModel, change: () => void): void {
    this.isWaiting = true;
    change();
    this.isWaiting = false;
    this.write(model);
  }
}
