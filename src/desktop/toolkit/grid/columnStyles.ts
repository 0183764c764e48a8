import { id } from '#core/values/ids';
import type { Emitter } from '../base/emitter';
import type { Column } from './column';
import { type ColumnModel, cellFrame } from './columnModel';

/** A side may come from metadata, and stands in a rule of the page. */
const sides = ['start', 'center', 'end'];

/** Shows where the columns begin that scroll. */
const lockedEdge = 'border-inline-end:1px solid var(--field-line);';

/** The cells that scroll lie below a locked one, which covers the line of its row too. */
const lockedGround = (name: string) =>
  `td.${name}:not([aria-selected="true"]){background:inherit}` +
  `tr:not(:focus-visible)>td.${name}:not(.x-grid3-dirty-cell){box-shadow:inherit}`;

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
  private readonly classes = new Map<string, string>();
  private written = '';
  private isWaiting = false;

  constructor(private readonly owner: Emitter) {}

  /** Brings the rules to the page. Until then, a change of them costs the browser nothing. */
  adopt(): void {
    const { sheet } = this;
    document.adoptedStyleSheets.push(sheet);
    this.owner.own(() => {
      document.adoptedStyleSheets = document.adoptedStyleSheets.filter((other) => other !== sheet);
    });
  }

  /** Returns the class of a column's cells, or of a group's header. A grid inside of this one has others. */
  classOf({ id: name }: { id: string }): string {
    const known = this.classes.get(name) ?? id();
    this.classes.set(name, known);
    return known;
  }

  /** Columns that the user is resizing have other widths for the moment. */
  write(model: ColumnModel, resized?: Map<Column, number>): void {
    if (this.isWaiting) return;
    const lockedCount = model.getLockedCount();
    const places = new Map<Column, string>();
    let offset = 0;
    this.lockedWidth = 0;
    const rules = model.columns.map((column, position) => {
      const name = this.classOf(column);
      if (column.hidden) return `.${name}{display:none}`;
      const box = (resized?.get(column) ?? column.width) + cellFrame;
      const side = sides.includes(column.align ?? '') ? `text-align:${column.align};` : '';
      const edge = position === lockedCount - 1 ? lockedEdge : '';
      if (position < lockedCount) {
        places.set(column, `position:sticky;inset-inline-start:${offset}px;z-index:1;`);
        this.lockedWidth = offset + box;
      }
      offset += box;
      const rule = `.${name}{width:${box}px;${side}${places.get(column) ?? ''}${edge}}`;
      return position < lockedCount ? rule + lockedGround(name) : rule;
    });
    // The header of a group stays where its first column does.
    for (const group of model.getGroups()) {
      const first = group.columns.find((column) => places.has(column));
      if (!group.isSingle && first) rules.push(`.${this.classOf(group)}{${places.get(first)}}`);
    }
    const text = `.${this.tableClass}{width:${offset}px}${rules.join('')}`;
    // Even the same rules would make the browser style and lay out all cells again.
    if (text !== this.written) this.sheet.replaceSync(text);
    this.written = text;
  }

  /** Writes the rules after several changes, not after each. */
  writeOnce(model: ColumnModel, change: () => void): void {
    this.isWaiting = true;
    change();
    this.isWaiting = false;
    this.write(model);
  }
}
