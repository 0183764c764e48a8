import { stringnumber } from '#core/numbers/stringNumber';
import { publish } from '#core/registries/publish';
import { htmlDecode } from '#core/values/texts';
import { registerType } from '../../toolkit/base/component';
import { Display } from '../../toolkit/fields/display';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';
import { setTip } from '../../toolkit/tips/setTip';
import { olderField } from '../base/olderField';
import { isNothing, nothing } from '../staticFields/shownOnly';
import './olderDisplayField.css';

export interface OlderDisplaySettings extends FieldSettings {
  /** The least width of the field. A text that needs more than about two lines of this width is cut off. */
  boxMinWidth?: number;
  /** The class of the label while the field has a tip. */
  tooltipClass?: string;
}

/** Shows a text, or its beginning if it is long. The whole text is in a tip, and is what the form sends. */
export class OlderDisplayField extends olderField(Display, 'display') {
  declare boxMinWidth: number;
  declare tooltipClass: string;
  /** Empty while the field shows "--". */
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
      // The field never shows a message, so it needs no room for an icon.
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

  /** Returns the text, or as much of it as fits. */
  formatDisplayValue(text: string): string {
    const room = 2 * this.boxMinWidth - 20;
    return stringnumber.getInstance().getStringForWidthEl(text, room, this.input);
  }

  /** Sets the tip. Only a field with a label has one, and it is a tab stop as long as there is a tip. */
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
    return isNothing(value) ? nothing : this.formatDisplayValue(htmlDecode(value));
  }

  /**
   * Stores the value and the text of the tip. A text with spaces always has a tip, since its lines may break there.
   */
  private noteValue(): void {
    this.realValue = isNothing(this.value) ? '' : String(this.value);
    const text = htmlDecode(this.realValue);
    const isWhole = !/[\s&<>]/.test(text) && this.formatDisplayValue(text) === text;
    this.tooltipText = isWhole ? '' : text;
  }
}

registerType('quorvel-displayfield', OlderDisplayField);
publish('vq.formelement.DisplayField', OlderDisplayField);
