import './wux-radiogroup.vqtpl';
import { listen } from '#kit/document/listen';
import { registerField } from '../base/registerField';
import { ChoiceField } from '../choice/choiceField';
import { OptionGroup } from '../choice/optionGroup';

/** Shows all its options, and stores the key of the one that is chosen. */
export class RadioGroup extends ChoiceField {
  private group?: OptionGroup;

  override generateFieldSpecificEvents(): void {
    this.group = new OptionGroup(this, 'radiostatic-id');
    listen(this.drawing, this.control, 'focus', ({ target }) => {
      // A message that comes or goes during a tap could move the button away from the finger.
      if (!target.matches(':active')) this.validate();
    });
  }

  override getFieldValue(): string {
    return this.group?.checkedKeys()[0] ?? '';
  }

  override setFieldValue(value: unknown): void {
    this.group?.check(value);
  }

  /** Returns to the first value, which is forgotten if the new options withdraw it. */
  override updateComboRawStore(keys?: unknown[] | null, labels?: unknown[]): void {
    this.whenDrawn(() => {
      if ((this.getValue() ?? '') !== this.initialValue) this.reset();
      super.updateComboRawStore(keys, labels);
      if (this.getValue() === '') this.initialValue = '';
      this.clearInvalid();
    });
  }

  override showState(): void {
    this.group?.readOnlyBox.showState();
    super.showState();
  }
}

registerField('vq.lib.RadioGroup', RadioGroup, ['wux-radiogroup']);
