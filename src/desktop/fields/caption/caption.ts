import { isEmpty } from '#core/values/kinds';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { storedValue, storeValue } from '#forms/rows/fieldAddress';
import { formItem } from '../../forms/items/formItem';
import { Component } from '../../toolkit/base/component';
import { setText } from '../../toolkit/base/setContent';
import { labelText } from '../base/markerRules';
import './caption.css';

/** Shows its label as its content, until it has a value. Nobody enters one here, so none is wrong. */
export class Caption extends formItem(Component) {
  declare isFormField: true;
  declare value?: unknown;
  /** Shows while there is no value. */
  declare caption: string;
  declare private initialValue?: unknown;

  override settingsOf(item: ItemConfig) {
    return { ...super.settingsOf(item), isFormField: true, caption: this.captionOf(item) };
  }

  override initComponent(): void {
    this.value = storedValue(this.model.md, this.address);
    this.initialValue = this.value;
    super.initComponent();
  }

  captionOf(item: ItemConfig): string {
    return labelText(item);
  }

  /** Returns what the user reads. */
  get text(): string {
    return isEmpty(this.value) ? this.caption : String(this.value);
  }

  getName(): string {
    return this.name ?? '';
  }

  getValue(): unknown {
    return this.text;
  }

  override getScreenViewData(): unknown {
    return this.text;
  }

  /** The value is on the screen only, unless the flag says otherwise. */
  setValue(value: unknown, updatesModel?: boolean): this {
    this.setFieldValue(value);
    if (updatesModel) storeValue(this.model, this.address, value);
    return this;
  }

  setFieldValue(value: unknown): void {
    this.value = value;
    this.redraw();
  }

  setFieldLabel(text: string): void {
    this.caption = text;
    this.redraw();
  }

  /** An item that has never had a value stays out of the form's data. */
  reset(): void {
    const { model, address, initialValue } = this;
    this.setFieldValue(initialValue);
    const isUnused = isEmpty(initialValue) && isEmpty(storedValue(model.md, address));
    if (!isUnused) storeValue(model, address, initialValue);
  }

  isValid(): boolean {
    return true;
  }

  validate(): boolean {
    return true;
  }

  markInvalid(): void {}

  clearInvalid(): void {}

  protected override writeContent(): void {
    setText(this.element, this.text);
  }

  private redraw(): void {
    if (this.rendered) this.writeContent();
    this.updateScreenViewData();
  }
}
