import type { Component } from '#core/components/component';
import type { FormField } from '#forms/contract/field';
import type { FormManager } from '#forms/manager/formManager';

export type DrawnItem = Component &
  FormField & { formManager: FormManager; index?: number; config?: { index?: number } };

/** Holds the number of a repeated row, on the row's element. */
export const rowAttribute = 'data_index';

/** Finds the components of one form in a part of it. A widget in the form may hold another one. */
export class DrawnItems {
  constructor(
    private readonly part: Element,
    private readonly form: FormManager,
  ) {}

  /** An item outside the repeated rows of this part comes before its namesakes in them. */
  find(itemId: string): DrawnItem | undefined {
    return this.findOutsideRows(itemId) ?? this.matching(`#${CSS.escape(itemId)}`)[0]?.item;
  }

  /** Counts all items with this id, in every row of the form. */
  findAt(itemId: string, index: number): DrawnItem | undefined {
    return this.matching(`#${CSS.escape(itemId)}`)[index]?.item;
  }

  findOutsideRows(itemId: string): DrawnItem | undefined {
    return this.matching(`#${CSS.escape(itemId)}`).find((one) => !this.isInRow(one.element))?.item;
  }

  /** Lists the items outside the repeated rows, in the order of the page. */
  list(): DrawnItem[] {
    const drawn = this.matching('[id]').filter(({ element }) => !this.isInRow(element));
    return [...new Set(drawn.map(({ item }) => item))];
  }

  /** Lists all items, also those in repeated rows. */
  all(): DrawnItem[] {
    return [...new Set(this.matching('[id]').map(({ item }) => item))];
  }

  /** Containers pass this on to what they hold, so only the fields are asked. */
  setReadOnly(isReadOnly: boolean): void {
    for (const item of this.all()) if (item.isFormField) item.setReadOnly?.(isReadOnly);
  }

  private matching(selector: string): { element: Element; item: DrawnItem }[] {
    return [...this.part.querySelectorAll(selector)].flatMap((element) => {
      const item = element.parentCt as DrawnItem | undefined;
      return item?.formManager === this.form ? { element, item } : [];
    });
  }

  /** The element of a row belongs to the sub-form, which stands outside its own rows. */
  private isInRow(element: Element): boolean {
    const row = element.parentElement?.closest(`[${rowAttribute}]`);
    return row ? row !== this.part && this.part.contains(row) : false;
  }
}
