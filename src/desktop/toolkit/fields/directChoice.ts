import type { ListView } from '../lists/listView';
import type { DropDown } from './dropDown';
import { pressTrigger } from './trigger';

/**
 * Lets the user choose in a drop-down as in a list of the browser's own. A press on the trigger or on an entry may end
 * over another entry, and the keys that lead to an end or to another page choose at once, even while the list is closed.
 */
export class DirectChoice {
  /** Unknown until the list has been open. */
  rowsPerPage?: number;

  constructor(private readonly field: DropDown) {}

  listen(): void {
    const { field } = this;
    field.listen(field.trigger, 'mousedown', (press) => {
      if (press.button !== 0) return;
      pressTrigger(field, press);
      this.awaitRelease((target) => this.letGo(target));
    });
  }

  /** If the press ends where it began, its click chooses the entry. */
  listenToList(list: ListView): void {
    this.field.listen(list.element, 'mousedown', ({ button, target }) => {
      const pressed = list.indexOf(target as Element);
      if (button !== 0 || pressed < 0) return;
      this.awaitRelease((end) => {
        if (list.indexOf(end) !== pressed) this.letGo(end);
      });
    });
  }

  /** Says whether this is the click of a press on the trigger, which has opened the list already. */
  hasTaken({ type, detail, target }: UIEvent): boolean {
    return type === 'click' && detail > 0 && this.field.trigger.contains(target as Node);
  }

  /** Says whether the key has chosen a row. Where the user types or chooses several, it only moves a mark. */
  useKey(key: string): boolean {
    const { field } = this;
    const { store, editable, holdsList } = field;
    if (editable !== false || holdsList || !store.getCount() || !field.takesInput()) return false;
    if (key === 'Home') this.chooseAt(0);
    else if (key === 'End') this.chooseAt(store.getCount() - 1);
    else if (key === 'PageUp') this.turnPages(-1);
    else if (key === 'PageDown') this.turnPages(1);
    else return false;
    return true;
  }

  turnPages(count: number): void {
    const { store, value } = this.field;
    if (this.field.isExpanded()) this.measure();
    if (!this.rowsPerPage) return;
    const chosen = this.field.rowOf(value);
    const index = (chosen ? store.indexOf(chosen) : 0) + count * this.rowsPerPage;
    this.chooseAt(Math.min(Math.max(index, 0), store.getCount() - 1));
  }

  /** An open list stays open. */
  chooseAt(position: number): void {
    const { field } = this;
    const row = field.store.getAt(position);
    if (!row) return;
    field.select(position);
    field.onSelect(row, position, field.isExpanded());
  }

  /** Counts the rows that the open list shows at a time. */
  measure(): void {
    const list = this.field.floating?.list;
    const rowHeight = list?.getNode(0)?.offsetHeight;
    this.rowsPerPage = rowHeight && Math.floor(list.element.clientHeight / rowHeight);
  }

  private awaitRelease(callback: (target: Element) => void): void {
    const release = ({ target }: MouseEvent) => callback(target as Element);
    this.field.listen(document, 'mouseup', release, { once: true });
  }

  private letGo(target: Element): void {
    const { field } = this;
    if (!field.isExpanded() || field.element.contains(target)) return;
    const position = field.floating?.list.indexOf(target) ?? -1;
    const row = field.store.getAt(position);
    if (row) field.onSelect(row, position);
    else if (!target.closest?.('.vq-floating-list')) field.collapse();
  }
}
