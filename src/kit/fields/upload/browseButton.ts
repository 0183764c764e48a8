import { Field, type FieldTraits } from '../base/field';
import { isNo } from '../base/fieldConfig';

/** A plain file input. The chosen file stays in it, and reaches neither the form nor the server. */
export class BrowseButton extends Field {
  protected override get traits(): Partial<FieldTraits> {
    return { canValidate: false, hasValue: false };
  }

  protected override build(): void {
    this.createBrowseButton();
  }

  createBrowseButton(): void {
    const { editableInd } = this.config;
    const input = this.createControl('input', { type: 'file', class: 'wux-browsebutton' });
    this.disabled ||= isNo(editableInd);
    this.wrapper.append(this.createLabel(), input);
  }
}
