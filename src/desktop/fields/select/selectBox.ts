import type { Row } from '../../toolkit/data/row';
import { DropDown, type DropDownSettings } from '../../toolkit/fields/dropDown';
import { pressTrigger } from '../../toolkit/fields/trigger';
import { ux } from '../../ux';

export interface SelectBoxSettings extends DropDownSettings {
  /** What has been typed is forgotten after so many milliseconds without a key. */
  searchResetDelay?: number;
}

/** A drop-down whose text can't be edited. The keys choose in it at once, open or closed. */
export class SelectBox extends DropDown {
  declare searchResetDelay: number;
  declare lastSearchTerm: string;
  /** Unknown until the list has been open. */
  declare rowsPerPage?: number;
  declare private stopReset?: () => void;

  constructor(settings?: SelectBoxSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), searchResetDelay: 1000 };
  }

  override initComponent(): void {
    this.editable = false;
    this.listedOnly = true;
    this.lastSearchTerm = '';
    super.initComponent();
    this.listen(this.store, 'load', () => this.calcRowsPerPage());
  }

  override initEvents(): void {
    this.listen(this.element, 'keydown', (event) => this.keySearch(event));
    super.initEvents();
    this.listen(this.trigger, 'mousedown', (event) => this.pull(event));
  }

  /** The press has opened the list already, and its click comes later. Other clicks have no press. */
  override onTriggerClick(event?: Event): void {
    const isPressed = event?.type === 'click' && (event as MouseEvent).detail > 0;
    if (!isPressed || !this.trigger.contains(event.target as Node)) super.onTriggerClick();
  }

  override onLoad(): void {
    super.onLoad();
    this.calcRowsPerPage();
  }

  keySearch(event: KeyboardEvent): void {
    const { store, editable } = this;
    if (editable !== false || !store.getCount() || !this.takesInput()) return;
    const choose = {
      Home: this.selectFirst,
      End: this.selectLast,
      PageUp: this.selectPrevPage,
      PageDown: this.selectNextPage,
    }[event.key];
    if (choose) {
      choose.call(this);
      event.preventDefault();
      event.stopImmediatePropagation();
    } else if (event.key.length === 1 && !event.ctrlKey && !event.altKey && !event.metaKey) {
      this.search(this.displayField, this.lastSearchTerm + event.key, 0);
      this.stopReset?.();
      this.stopReset = this.later(this.searchResetDelay, () => this.clearSearchHistory());
    }
  }

  /** Only keeps the term. A subclass may look for it. */
  search(_field: string, term: string, _start: number): void {
    this.lastSearchTerm = term;
  }

  clearSearchHistory(): void {
    this.lastSearchTerm = '';
  }

  selectFirst(): void {
    this.chooseAt(0);
  }

  selectLast(): void {
    this.chooseAt(this.store.getCount() - 1);
  }

  selectPrevPage(): void {
    this.turnPage(-1);
  }

  selectNextPage(): void {
    this.turnPage(1);
  }

  /** An open list stays open. */
  focusAndSelect(row: Row): void {
    const position = this.store.indexOf(row);
    this.select(position);
    this.onSelect(row, position, this.isExpanded());
  }

  calcRowsPerPage(): void {
    const list = this.floating?.list;
    const rowHeight = list?.getNode(0)?.offsetHeight;
    this.rowsPerPage = rowHeight && Math.floor(list.element.clientHeight / rowHeight);
  }

  private turnPage(direction: number): void {
    const { rowsPerPage, store, value } = this;
    if (!rowsPerPage) return;
    const chosen = this.rowOf(value);
    const index = (chosen ? store.indexOf(chosen) : 0) + direction * rowsPerPage;
    this.chooseAt(Math.min(Math.max(index, 0), store.getCount() - 1));
  }

  private chooseAt(position: number): void {
    const row = this.store.getAt(position);
    if (row) this.focusAndSelect(row);
  }

  /** The user may press the trigger and let go over an entry, which chooses it. */
  private pull(press: MouseEvent): void {
    if (press.button !== 0) return;
    pressTrigger(this, press);
    const letGo = ({ target }: MouseEvent) => {
      if (!this.isExpanded() || this.element.contains(target as Node)) return;
      const position = this.floating?.list.indexOf(target as Element) ?? -1;
      const row = this.store.getAt(position);
      if (row) this.onSelect(row, position);
      else if (!(target as Element).closest?.('.vq-floating-list')) this.collapse();
    };
    this.listen(document, 'mouseup', letGo, { once: true });
  }
}

declare global {
  interface VqUx {
    SelectBox: typeof SelectBox;
  }
}

ux.SelectBox = SelectBox;
