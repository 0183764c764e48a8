import { stringnumber } from '#core/numbers/stringNumber';
import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { Display } from '../../toolkit/fields/display';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';
import { setTip } from '../../toolkit/tips/setTip';
import { olderField } from '../base/olderField';
import { isNothing, nothing } from '../staticFields/shownOnly';
import './displayField.css';

export interface OlderDisplaySettings extends FieldSettings {
  /** Is the least width of the field. A text that needs more than about two lines of it is cut. */
  boxMinWidth?: number;
  /** Is the class of the label while the field has a tip. */
  tooltipClass?: string;
}

/** Shows a text, of which the user may see only the beginning. The whole one is in a tip, and is what the form sends. */
export class DisplayField extends olderField(Display, 'display') {
  declare boxMinWidth: number;
  declare tooltipClass: string;
  /** Is empty while the field shows "--". */
  declare realValue: string;
  declare tooltipText: string;

  constructor(settings?: OlderDisplaySettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      boxMinWidth: 170,
      tooltipClass: 'x-textfield-tooltip',
      anchor: '40%',
      // No icon needs room beside the text.
      messagePlace: 'tip',
    };
  }

  override initComponent(): void {
    if (Number.parseFloat(this.anchor ?? '') < 30) this.boxMinWidth = 50;
    this.minWidth = this.boxMinWidth;
    this.height = 32;
    super.initComponent();
    this.addClass('x-form-displayField vq-older-display');
    this.noteValue();
  }

  override getValue(): unknown {
    return this.realValue || nothing;
  }

  override getSubmitValue(): unknown {
    return this.realValue;
  }

  override setValue(value: unknown): this {
    super.setValue(value);
    this.noteValue();
    this.applyToolTip(this.tooltipText);
    return this;
  }

  override useLabel(label: HTMLLabelElement): void {
    super.useLabel(label);
    this.applyToolTip(this.tooltipText);
  }

  override markInvalid(): void {}

  /** Returns the text itself, or as much of it as there is room for. */
  formatDisplayValue(text: string): string {
    const room = 2 * this.boxMinWidth - 20;
    return stringnumber.getInstance().getStringForWidthEl(text, room, this.input);
  }

  /** Only a field with a label has a tip. The keyboard reaches the field as long as it has one. */
  applyToolTip(text: string): void {
    const { labelElement, input, tooltipClass } = this;
    if (!labelElement) return;
    labelElement.classList.toggle(tooltipClass, text !== '');
    setTip(input, text);
    input.tabIndex = text ? 0 : -1;
  }

  protected override writeContent(): void {
    this.setValue(this.value);
  }

  protected override writeValue(value: unknown): string {
    return isNothing(value) ? nothing : this.formatDisplayValue(String(value));
  }

  /** Also a text with spaces is in the tip, since its lines may break there. */
  private noteValue(): void {
    const text = isNothing(this.value) ? '' : String(this.value);
    const isWhole = !/[\s&<>]/.test(text) && this.formatDisplayValue(text) === text;
    this.realValue = text;
    this.tooltipText = isWhole ? '' : text;
  }
}

registerType('quorvel-displayfield', DisplayField);
publish('vq.formelement.DisplayField', DisplayField);
