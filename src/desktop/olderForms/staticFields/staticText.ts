import { publish } from '#core/registries/publish';
import type { ClassOf } from '../../forms/items/formItem';
import { registerType } from '../../toolkit/base/component';
import { TextArea } from '../../toolkit/fields/textArea';
import { TextField } from '../../toolkit/fields/textField';
import { olderField } from '../base/olderField';
import { isNothing, nothing, shownOnly } from './shownOnly';

/** The key for an empty label. */
const emptyLabel = 'EMPTY';

/** A field that shows a text. A label that is empty or not wanted has no mark, either. */
function staticText<Base extends ClassOf<TextField>>(Base: Base) {
  return class StaticText extends shownOnly(olderField(Base, 'staticText')) {
    disableLabel?: boolean;

    override initComponent(): void {
      const isUnnamed = this.fieldLabel === emptyLabel && !this.conditional;
      super.initComponent();
      if (isUnnamed) this.plainLabel = '';
      else if (!this.disableLabel) return;
      this.marker = 'none';
      this.setFieldLabel('');
    }

    override setValue(value: unknown): this {
      super.setValue(value);
      if (this.rendered) this.updateHidden();
      return this;
    }

    /** Shows "--" in place of a blank text. Server scripts may have written that into the field's element. */
    updateHidden(): void {
      if (isNothing(this.getText()) && this.getText() !== nothing) this.setValue('');
    }
  };
}

/** Shows a text of several lines. */
export class StaticTextArea extends staticText(TextArea) {}

/** Shows one line of text. */
export class StaticField extends staticText(TextField) {
  override initComponent(): void {
    super.initComponent();
    this.addClass('x-form-textField');
  }
}

registerType('quorvel-statictextarea', StaticTextArea);
publish('vq.formelement.StaticTextArea', StaticTextArea);
publish('vq.formelement.StaticField', StaticField);
