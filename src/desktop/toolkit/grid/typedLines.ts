import { finishTyping } from '#core/events/finishTyping';
import type { Row } from '../data/row';
import { editorClass } from './cellEditing';

interface TypedLine {
  line: HTMLTableRowElement;
  record: Row;
}

const textOf = ({ json }: Row): string => JSON.stringify(json);

/**
 * Keeps the lines in which the user has entered something while they are out of sight. They stay on the page, so business
 * code finds their fields, and the user is asked before they lose them.
 */
export class TypedLines {
  readonly element = document.createElement('tbody');
  private readonly typed = new WeakSet<Element>();
  private readonly aside = new Map<unknown, TypedLine>();

  constructor(rows: HTMLElement) {
    this.element.hidden = true;
    rows.addEventListener('input', ({ target }) => {
      const field = target as Element;
      const line = [...rows.children].find((one) => one.contains(field));
      // An editor writes into the record.
      if (line && !field.closest(`.${editorClass}`)) this.typed.add(line);
    });
  }

  has(line: HTMLTableRowElement): boolean {
    return this.typed.has(line);
  }

  setAside(line: HTMLTableRowElement, record: Row): void {
    if (line.contains(document.activeElement)) finishTyping();
    this.aside.set(record.id, { line, record });
    this.element.append(line);
  }

  /** Returns the line of a record that comes into sight. If the server has another one by now, that counts. */
  take(record: Row): HTMLTableRowElement | undefined {
    const kept = this.aside.get(record.id);
    if (!kept) return undefined;
    this.drop(record);
    const isSame = kept.record === record || textOf(kept.record) === textOf(record);
    return isSame ? kept.line : undefined;
  }

  drop({ id }: Row): void {
    this.aside.get(id)?.line.remove();
    this.aside.delete(id);
  }

  /** Returns those out of sight. */
  get hidden(): TypedLine[] {
    return [...this.aside.values()];
  }

  clear(): void {
    this.aside.clear();
    this.element.replaceChildren();
  }
}
