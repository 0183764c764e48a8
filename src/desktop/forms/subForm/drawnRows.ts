import type { ItemConfig } from '#forms/contract/itemConfig';
import { storedValue } from '#forms/rows/fieldAddress';
import { RepeatedRows } from '#forms/rows/repeatedRows';
import type { Component } from '../../toolkit/base/component';
import { Container } from '../../toolkit/base/container';
import { childItems } from '../items/childItems';
import { type FormComponent, itemsIn } from '../items/findItems';
import { gridSettings } from '../items/gridSettings';

/** Keeps the rows of a repeated sub-form on the screen in step with those in the model. */
export class DrawnRows {
  private readonly stored: RepeatedRows;

  constructor(
    private readonly panel: Container,
    private readonly item: ItemConfig,
  ) {
    this.stored = new RepeatedRows(item);
    this.draw();
  }

  add(): void {
    this.stored.add();
    this.draw();
  }

  remove(first: number, last?: number): void {
    for (const index of this.stored.remove(first, last)) this.panel.remove(index);
    this.number();
    this.draw();
  }

  followModel(): void {
    this.stored.followModel();
    for (const field of itemsIn(this.panel, this.item.manager)) {
      if (field.isFormField)
        field.setFieldValue?.(storedValue(this.item.model.md, addressOf(field)));
    }
  }

  reset(): void {
    this.stored.reset();
    this.panel.removeAll();
    this.draw();
  }

  /** Draws the rows that the screen lacks. */
  private draw(): void {
    for (let index = this.panel.items.length; index < this.stored.count; index++) {
      this.panel.add(this.createRow(index));
    }
    this.panel.doLayout();
  }

  private createRow(index: number): Container {
    const { item } = this;
    return new Container({
      ...gridSettings(item),
      items: childItems(item, { multiInd: true, index, multiFormId: item.formId }),
    });
  }

  /** The rows after a removed one move up, with all that stands in them. */
  private number(): void {
    for (const [index, row] of this.panel.items.entries()) {
      (row as Container).cascade((component: Component) => {
        if ('multiFormId' in component) (component as FormComponent).index = index;
      });
    }
  }
}

const addressOf = ({ itemId = '', index, multiFormId }: FormComponent) => ({
  itemId,
  index,
  multiFormId,
});
