import { clone } from '#core/values/copy';
import { isEmpty } from '#core/values/kinds';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { childItems } from '#forms/definitions/childItems';
import { rowOf, storedValue } from '#forms/rows/fieldAddress';
import { RepeatedRows } from '#forms/rows/repeatedRows';
import { isDataItem } from '#forms/rows/rowItems';
import type { Component } from '../../toolkit/base/component';
import { Container } from '../../toolkit/base/container';
import { type FormComponent, itemsIn } from '../items/findItems';
import { gridSettings } from '../items/gridSettings';

interface StartingField extends FormComponent {
  initialValue?: unknown;
  /** Nobody has added the field's row yet, so the field stores nothing of its own accord. */
  isRowWaiting?: boolean;
  /** Makes up for what the field has not stored. */
  onRowAdded?(): void;
}

/** Keeps the rows of a repeated sub-form on the screen in step with those in the model. */
export class DrawnRows {
  private readonly stored: RepeatedRows;
  /** The first row stands on the page, out of sight, and does not count until it is added. */
  private isFirstWaiting = false;

  constructor(
    private readonly panel: Container,
    private readonly item: ItemConfig,
  ) {
    this.stored = new RepeatedRows(item, false);
    this.start();
    panel.on('show', () => this.takeFirst());
  }

  add(): void {
    if (this.isFirstWaiting && this.panel.hidden) {
      this.panel.show();
      return;
    }
    this.stored.add();
    this.draw();
    this.tellChange();
  }

  remove(first: number, last?: number): void {
    const removed = this.stored.remove(first, last);
    if (!removed.length) return;
    for (const index of removed) this.panel.remove(index);
    this.number();
    this.panel.doLayout();
    this.tellChange();
  }

  followModel(): void {
    this.stored.followModel();
    for (const field of this.fields) {
      if (isDataItem(field))
        field.setFieldValue?.(storedValue(this.item.model.md, addressOf(field)));
    }
  }

  reset(): void {
    this.stored.reset();
    this.panel.removeAll();
    this.start();
  }

  private get fields(): StartingField[] {
    return itemsIn(this.panel, this.item.manager);
  }

  private start(): void {
    this.isFirstWaiting = this.stored.count === 0;
    if (this.isFirstWaiting) {
      this.panel.hide();
      this.addWaitingRow();
    }
    this.draw();
  }

  /** Its fields start with values of their own, which the form must not send for a row that nobody has added. */
  private addWaitingRow(): void {
    const { model, formId } = this.item;
    const data = model.getValue(formId);
    model.updateField(formId, clone(data));
    this.panel.add(this.createRow(0));
    model.updateField(formId, data);
    for (const field of this.fields) field.isRowWaiting = true;
  }

  /** Code may also show the panel itself. */
  private takeFirst(): void {
    if (!this.isFirstWaiting) return;
    this.isFirstWaiting = false;
    this.stored.add();
    this.storeFirstValues();
    for (const field of this.fields) {
      field.isRowWaiting = false;
      field.onRowAdded?.();
    }
    this.tellChange();
  }

  private storeFirstValues(): void {
    const { model } = this.item;
    for (const field of this.fields) {
      const { itemId, ...row } = addressOf(field);
      const isUnset = isEmpty(storedValue(model.md, { itemId, ...row }));
      if (!isDataItem(field) || !isUnset || isEmpty(field.initialValue)) continue;
      field.setFieldValue?.(field.initialValue);
      model.updateField(itemId, field.initialValue, ...rowOf(row));
    }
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

  /** The handlers hear of a row once it has come or gone, with the values of all rows. */
  private tellChange(): void {
    const { model, formId } = this.item;
    model.updateValue(formId, model.getValue(formId));
  }
}

const addressOf = ({ itemId = '', index, multiFormId }: FormComponent) => ({
  itemId,
  index,
  multiFormId,
});
