import { plainText } from '#core/dialogs/plainText';
import { isEmpty } from '#core/values/kinds';
import { cleanLabel } from '../frame/markers';
import { DisplayItem } from './displayItem';

/** Returns the markup of the elements that hold no text. Nothing in it is run or loaded. */
function iconsOf(markup: string): string[] {
  if (!markup.includes('<')) return [];
  const { body } = new DOMParser().parseFromString(markup, 'text/html');
  return [...body.querySelectorAll(':is(i, span, img):empty')].map((icon) => icon.outerHTML);
}

/** Shows its label as its content. A value replaces the label, as plain text. */
export class CaptionItem extends DisplayItem {
  /** Holds the markup from outside that shows while there is no value. */
  declare caption: string;

  override massageFieldSpecificMD(): void {
    this.caption = this.fieldLabel;
  }

  override getFieldValue(): string {
    return this.control.text().trim();
  }

  override setFieldValue(value: unknown): void {
    if (isEmpty(value)) this.control.html(cleanLabel(this.caption));
    else this.control.text(String(value));
  }

  /** The icons of the old caption and its marker follow the new one. */
  override setFieldLabel(label: string): void {
    const text = String(label ?? '');
    if (!text.trim()) return;
    const markers = [this.getMandatorySpan(), this.getConditionalMandatorySpan()];
    const marker = markers.find((one) => this.caption.endsWith(one)) ?? '';
    const icons = iconsOf(text).length > 0 ? [] : iconsOf(this.caption);
    this.caption = text + icons.join('') + marker;
    this.whenDrawn(() => {
      this.control.html(cleanLabel(this.caption)).removeAttr('title');
      this.updateScreenViewData();
    });
  }

  override appendLabelTitle(): void {
    this.control.attr('title', plainText(this.labelTitle));
  }
}
