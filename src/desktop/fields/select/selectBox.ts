import type { Row } from '../../toolkit/data/row';
import type { DirectChoice } from '../../toolkit/fields/directChoice';
import { DropDown, type DropDownSettings } from '../../toolkit/fields/dropDown';
import { ux } from '../../ux';

export interface SelectBoxSettings extends DropDownSettings {
  /** What has been typed is forgotten after so many milliseconds without a key. */
  searchResetDelay?: number;
}

/** A drop-down for server scripts, whose text can't be edited. A subclass may search the list for the typed letters. */
export class SelectBox extends DropDown {
  declare searchResetDelay: number;
  declare lastSearchTerm: string;
  declare protected direct: DirectChoice;
  private stopReset?: () => void;

  constructor(settings?: SelectBoxSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), searchResetDelay: 1000, lastSearchTerm: '' };
  }

  override initComponent(): void {
    this.isSelect = true;
    super.initComponent();
  }

  get rowsPerPage(): number | undefined {
    return this.direct.rowsPerPage;
  }

  /** Says whether the key has chosen a row. A character is added to the term. */
  keySearch({ key, ctrlKey, altKey, metaKey }: KeyboardEvent): boolean {
    if (this.direct.useKey(key)) return true;
    const isTyped = key.length === 1 && !ctrlKey && !altKey && !metaKey;
    if (isTyped && this.store.getCount() && this.takesInput()) {
      this.search(this.displayField, this.lastSearchTerm + key, 0);
      this.stopReset?.();
      this.stopReset = this.later(this.searchResetDelay, () => this.clearSearchHistory());
    }
    return false;
  }

  /** Only keeps the term. A subclass may look for it. */
  search(_field: string, term: string, _start: number): void {
    this.lastSearchTerm = term;
  }

  clearSearchHistory(): void {
    this.lastSearchTerm = '';
  }

  selectFirst(): void {
    this.direct.chooseAt(0);
  }

  selectLast(): void {
    this.direct.chooseAt(this.store.getCount() - 1);
  }

  selectPrevPage(): void {
    this.direct.turnPages(-1);
  }

  selectNextPage(): void {
    this.direct.turnPages(1);
  }

  focusAndSelect(row: Row): void {
    this.direct.chooseAt(this.store.indexOf(row));
  }

  calcRowsPerPage(): void {
    this.direct.measure();
  }

  protected override useKey(event: KeyboardEvent): boolean {
    return this.keySearch(event) || super.useKey(event);
  }
}

declare global {
  interface VqUx {
    SelectBox: typeof SelectBox;
  }
}

ux.SelectBox = SelectBox;
