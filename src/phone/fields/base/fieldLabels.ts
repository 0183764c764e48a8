import { plainText } from '#core/dialogs/plainText';
import { labelOf } from '#forms/values/texts/labels';
import { cleanLabel } from '../frame/markers';
import type { FormElements } from './formElements';

/** A field holds its label in these forms. All are markup from outside. */
export interface LabelTexts {
  /** The label as it is drawn: cut to its length, and with its marker. */
  fieldLabel: string;
  /** Both hold the whole label without its marker. */
  elemLabel: string;
  fieldName: string;
  /** Holds the whole label if it was cut, and is empty otherwise. */
  labelTitle: string;
}

/** Words a field's label, and keeps the drawn one up to date. */
export class FieldLabels {
  private marker = '';

  constructor(private readonly field: FormElements) {}

  build(): void {
    const { field } = this;
    const { text, wholeText, marker } = labelOf(field, field.metadata);
    if (marker === 'mandatory') this.marker = field.getMandatorySpan();
    if (marker === 'conditional') this.marker = field.getConditionalMandatorySpan();
    this.keep(text, wholeText);
  }

  /** A label that code sets is not cut. Messages name the field by it from now on. */
  replace(label: string): void {
    const { field } = this;
    this.keep(label, label);
    field.cell
      .querySelector('[data-control][aria-label]')
      ?.setAttribute('aria-label', plainText(label));
    const text = this.textElement();
    if (!text) return;
    text.innerHTML = cleanLabel(field.fieldLabel);
    text.removeAttribute('title');
  }

  showTitle(): void {
    this.textElement()?.setAttribute('title', plainText(this.field.labelTitle));
  }

  /** A raised label stands above its control, also where it would lie in an empty one. */
  raise(isRaised: boolean): void {
    for (const label of this.field.cell.querySelectorAll('label')) {
      label.classList.toggle('active', isRaised);
    }
  }

  private keep(text: string, wholeText: string): void {
    const texts: LabelTexts = {
      fieldLabel: text + this.marker,
      elemLabel: wholeText,
      fieldName: wholeText,
      labelTitle: text === wholeText ? '' : wholeText,
    };
    Object.assign(this.field, texts);
  }

  private textElement(): Element | null {
    return this.field.cell.querySelector('[data-item-type="vq-fieldlabel"]');
  }
}
