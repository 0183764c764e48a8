import { constraintOf, constraintText } from './constraints';
import type { ColumnFilter, FilterRequest } from './filterObject';

/** An entry of a column's menu. */
export interface SearchType {
  key: string;
  display_name: string;
}

/** Turns what users entered for one kind of column into a filter. */
export abstract class ValueFilter {
  /** The types that the user can choose. If there are none, the menu opens the text form. */
  protected readonly searchTypes: string[] = [];
  protected request: FilterRequest = { searchtype: '', column: '' };

  initFilter(request: FilterRequest): void {
    this.request = request;
  }

  validate(): boolean {
    return this.constraint !== '' && this.canCompare();
  }

  getParams(): ColumnFilter {
    const { column, display_badge_label } = this.request;
    return {
      _FIELD: column,
      _CONSTRAINT: this.constraint,
      ...this.comparedValues(),
      ...(display_badge_label && { _badge_label: display_badge_label }),
    };
  }

  getmenu(): SearchType[] {
    return this.searchTypes.map((key) => ({ key, display_name: this.searchTypeText(key) || key }));
  }

  protected abstract canCompare(): boolean;
  protected abstract comparedValues(): Partial<ColumnFilter>;

  protected get constraint(): string {
    return constraintOf(this.request.searchtype);
  }

  protected searchTypeText(searchType: string): string {
    return constraintText(constraintOf(searchType));
  }

  protected valueAt(position: number): string {
    const { formData = [] } = this.request;
    const value = typeof formData === 'string' ? formData : formData[position]?.value;
    return String(value ?? '').trim();
  }
}
