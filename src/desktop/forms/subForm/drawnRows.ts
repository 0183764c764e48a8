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
import { itemColumns } from '../items/itemColumns';

interface StartingField extends FormComponent {
  initialValue?: unknown;
  /** True until the user adds the row. Until then the field doesn't store its value. */
  isRowWaiting?: boolean;
  /** Stores the value that the field has not stored before. */
  onRowAdded?(): void;
}

/** Keeps the visible rows of a repeated sub-form equal to those in the model. */
export class DrawnRows {
  private readonly stored: RepeatedRows;
  /** True while the first row is drawn but hidden. It doesn't count until the user adds it. */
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

  /**
   * Draws a hidden first row. Its fields may have default values, which the form must not send before the row is
   * added.
   */
  private addWaitingRow(): void {
    const { model, formId } = this.item;
    const data = model.getValue(formId);
    model.updateField(formId, clone(data));
    this.panel.add(this.createRow(0));
    model.updateField(formId, data);
    for (const field of this.fields) field.isRowWaiting = true;
  }

  /** Adds the hidden row when the panel is shown, which code may do itself. */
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
      // To ask for the value of a container would add a list for it to the form's data.
      if (!isDataItem(field) || isEmpty(field.initialValue)) continue;
      const { itemId, ...row } = addressOf(field);
      if (!isEmpty(storedValue(model.md, { itemId, ...row }))) continue;
      field.setFieldValue?.(field.initialValue);
      model.updateField(itemId, field.initialValue, ...rowOf(row));
    }
  }

  /** Draws the rows of the model that are missing on the page. */
  private draw(): void {
    for (let index = this.panel.items.length; index < this.stored.count; index++) {
      this.panel.add(this.createRow(index));
    }
    this.panel.doLayout();
  }

  private createRow(index: number): Container {
    const { item } = this;
    return new Container({
      ...itemColumns(item),
      items: childItems(item, { multiInd: true, index, multiFormId: item.formId }),
    });
  }

  /** Gives the rows their numbers. Rows after a removed one move up, with all that the user has entered. */
  private number(): void {
    for (const [index, row] of this.panel.items.entries()) {
      (row as Container).cascade((component: Component) => {
        if ('multiFormId' in component) (component as FormComponent).index = index;
      });
    }
  }

  /**
   * Calls the handlers after a row has been added or removed, with the values of all rows. The form is marked as
   * changed by now.
   */
  private tellChange(): void {
    const { model, formId } = this.item;
    model.updateValue(formId, model.getValue(formId), true);
  }
}

const addressOf = ({ itemId = '', index, multiFormId }: FormComponent) => ({
  itemId,
  index,
  multiFormId,
});
