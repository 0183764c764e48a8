import { shownText } from '#forms/values/texts/shownText';
import { StaticTextArea as SharedStaticTextArea } from '#kit/fields/static/staticTextArea';
import { areaSize } from '../textArea/areaSize';
import '../textArea/textArea.css';

/** Shows a text of several lines in a text area that takes no input. */
export class StaticTextArea extends SharedStaticTextArea {
  override createStaticTextArea(): void {
    const attributes = { class: 'wux-statictextarea', readonly: true, ...areaSize(this) };
    this.addClass('wux-statictextarea-view');
    this.wrapper.append(this.createLabel(), this.createControl('textarea', attributes));
  }

  /** No code can make it editable. */
  override showState(): void {}

  protected override showValue(value: unknown): void {
    this.getFormField().val(shownText(value, this.config));
  }
}
