import './htmlEditor.css';
import './wux-htmleditor.vqtpl';
import '#kit/responsive/dropDowns';
import { addRichText, type RichText } from '#kit/document/controls/richText';
import { listen } from '#kit/document/listen';
import { FormElements } from '../base/formElements';
import { registerField } from '../base/registerField';

/** Takes formatted text. Its value is markup, which is cleaned on the way in and out. */
export class HtmlEditor extends FormElements {
  /** Such an editor has no toolbar, and cannot be edited. */
  disableComp?: boolean;
  private editor?: RichText;

  override massageFieldSpecificMD(): void {
    this.disableComp ||= this.mode === 'view';
  }

  override generateFieldSpecificEvents(): void {
    const { cell, compRef, drawing } = this;
    const area = cell.querySelector('.html-editor') as HTMLElement;
    this.control = compRef.find(area);
    this.editor = addRichText(drawing, area, {
      toolbar: cell.querySelector<HTMLElement>('[data-role="editor-toolbar"]'),
      onEdit: (markup) => this.updateValue(markup),
    });
    // A label cannot be for an element that is no form control.
    listen(drawing, compRef.find('.vq-form__label'), 'click', () => area.focus());
  }

  override getFieldValue(): string {
    return this.editor?.markup() ?? '';
  }

  override setFieldValue(value: unknown): void {
    this.editor?.show(String(value ?? ''));
  }

  /** The area stays empty until the cleaner has loaded, so the value stands in for it. */
  override getScreenViewData(): unknown {
    return this.getFieldValue() || (this.value ?? '');
  }

  override isBeingEdited(): boolean {
    return this.editor?.isEdited() ?? false;
  }

  override takeEdit(): void {
    this.editor?.settle();
  }

  override validate(): boolean {
    this.takeEdit();
    return super.validate();
  }

  override showState(): void {
    const isEditable = !this.disableComp && this.takesInput();
    if (!this.disableComp) this.control.attr('contenteditable', String(isEditable));
    this.control.attr('aria-readonly', String(!isEditable));
    this.control.attr('aria-disabled', String(!this.disableComp && !this.editableInd));
    this.compRef.find('[data-role="editor-toolbar"] button').prop('disabled', !isEditable);
  }
}

registerField('vq.lib.formElement.HtmlEditor', HtmlEditor, ['wux-htmleditor']);
