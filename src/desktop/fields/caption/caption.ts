/*
 * Draws one line of text taken from a value or, when that is empty, from the item's label. The
 * getter `text` makes this choice, and drawing, `getValue` and the screen data all read it. Values
 * set by code go through `setValue` and `setFieldValue` to a `FieldValue`, while `showGiven` keeps
 * the value and redraws. Subclasses change the look by overriding `writeContent`.
 */
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { FieldValue, type ValuedField, type ValueSteps } from '#forms/values/fieldValue';
import { formItem } from '../../forms/items/formItem';
import { Component } from '../../toolkit/base/component';
import { setText } from '../../toolkit/base/setContent';
import { labelText } from '../base/markerRules';
import './caption.css';

/** Shows its label as its content, until it has a value. Nobody enters one here, so none is wrong. */
export class Caption extends formItem(Component) implements ValuedField, ValueSteps {
  declare isFormField: true;
  value?: unknown;
  /** Shows while there is no value. */
  declare caption: string;
  declare initialValue: unknown;
  declare private fieldValue: FieldValue;

  override settingsOf(item: ItemConfig) {
    return { ...super.settingsOf(item), isFormField: true, caption: this.captionOf(item) };
  }

  override initComponent(): void {
    this.fieldValue = new FieldValue(this, this);
    this.value = this.fieldValue.begin(undefined);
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

  /**
   * Gives the shown text and not the raw value: a value of 12 comes back as "12", and without a
   * value the label comes back.
   */
  getValue(): unknown {
    return this.text;
  }

  override getScreenViewData(): unknown {
    return this.text;
  }

  /** The value is on the screen only, unless the flag says otherwise. */
  setValue(value: unknown, updatesModel?: boolean): this {
    this.setFieldValue(value);
    if (updatesModel) this.fieldValue.store(value);
    return this;
  }

  setFieldValue(value: unknown): void {
    this.fieldValue.show(value);
  }

  showGiven(value: unknown): void {
    this.value = value;
    this.redraw();
  }

  /**
   * A value still wins over the new label, which then appears only once the value is empty again.
   */
  setFieldLabel(text: string): void {
    this.caption = htmlDecode(text);
    this.redraw();
    this.updateScreenViewData();
  }

  reset(): void {
    this.fieldValue.reset();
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

  /**
   * Before rendering, only the fields change. `writeContent` reads `text` afresh at each call, so
   * nothing is lost by skipping it here.
   */
  private redraw(): void {
    if (this.rendered) this.writeContent();
  }
}
