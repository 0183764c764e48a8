import { id } from '#core/values/ids';
import type { Emitter } from '../base/emitter';
import type { Column } from './column';
import { type ColumnModel, cellFrame } from './columnModel';

/** The value may come from metadata and is written into a style rule, so only these are let through. */
const sides = ['start', 'center', 'end'];

/** Marks the end of the locked columns. */
const lockedEdge = 'border-inline-end:1px solid var(--field-line);';

/** A locked cell covers the cells that scroll below it, and with them the line of its row. */
const lockedGround = (name: string) =>
  `td.${name}:not([aria-selected="true"]){background:inherit}` +
  `tr:not(:focus-visible)>td.${name}:not(.x-grid3-dirty-cell){box-shadow:inherit}`;

/**
 * Gives each column of a grid one style rule. So a change of its width or position reaches all cells at once, and no
 * code walks over them.
 */
export class ColumnStyles {
  /** The class that sets the width of the table. */
  readonly tableClass = id();
  /** The width of the locked columns, which always cover this much of the box. */
  lockedWidth = 0;
  private readonly sheet = new CSSStyleSheet();
  private readonly classes = new Map<string, string>();
  private written = '';
  private isWaiting = false;

  constructor(private readonly owner: Emitter) {}

  /** Adds the rules to the page. Until then, changing them costs the browser nothing. */
  adopt(): void {
    const { sheet } = this;
    document.adoptedStyleSheets.push(sheet);
    this.owner.own(() => {
      document.adoptedStyleSheets = document.adoptedStyleSheets.filter((other) => other !== sheet);
    });
  }

  /** Returns the class of a column's cells, or of a group's header. It differs from those of a nested grid. */
  classOf({ id: name }: { id: string }): string {
    const known = this.classes.get(name) ?? id();
    this.classes.set(name, known);
    return known;
  }

  /** Writes the rules. A column that the user is resizing has another width for the moment. */
  write(model: ColumnModel, resized?: Map<Column, number>): void {
    if (this.isWaiting) return;
    const lockedCount = model.getLockedCount();
    const positions = new Map<Column, string>();
    let offset = 0;
    this.lockedWidth = 0;
    const rules = model.columns.map((column, position) => {
      const name = this.classOf(column);
      if (column.hidden) return `.${name}{display:none}`;
      const box = (resized?.get(column) ?? column.width) + cellFrame;
      const side = sides.includes(column.align ?? '') ? `text-align:${column.align};` : '';
      const edge = position === lockedCount - 1 ? lockedEdge : '';
      if (position < lockedCount) {
        positions.set(column, `position:sticky;inset-inline-start:${offset}px;z-index:1;`);
        this.lockedWidth = offset + box;
      }
      offset += box;
      const rule = `.${name}{width:${box}px;${side}${positions.get(column) ?? ''}${edge}}`;
      return position < lockedCount ? rule + lockedGround(name) : rule;
    });
    // The header of a group sticks where its first column does.
    for (const group of model.getGroups()) {
      const first = group.columns.find((column) => positions.has(column));
      if (!group.isSingle && first) rules.push(`.${this.classOf(group)}{${positions.get(first)}}`);
    }
    const text = `.${this.tableClass}{width:${offset}px}${rules.join('')}`;
    // Writing the same rules again would make the browser lay out all cells, too.
    if (text !== this.written) this.sheet.replaceSync(text);
    this.written = text;
  }

  /** Makes several changes, and writes the rules once after them. */
  writeOnce(model: ColumnModel, change: () => void): void {
    this.isWaiting = true;
    change();
    this.isWaiting = false;
    this.write(model);
  }
}
