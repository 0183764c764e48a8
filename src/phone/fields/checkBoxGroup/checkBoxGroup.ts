/*
 * Leaves reading and writing to an OptionGroup, which is made when the events are bound. Until
 * then a read gives an empty list and a write does nothing.
 */
import './wux-checkboxgroup.vqtpl';
import { registerField } from '../base/registerField';
import { ChoiceField } from '../choice/choiceField';
import { OptionGroup } from '../choice/optionGroup';

/** Shows all its options, and stores the list of the ticked keys. */
export class CheckBoxGroup extends ChoiceField {
  private group?: OptionGroup;

  override generateFieldSpecificEvents(): void {
    this.group = new OptionGroup(this, 'checkboxstatic-id');
  }

  override getFieldValue(): string[] {
    return this.group?.checkedKeys() ?? [];
  }

  override setFieldValue(value: unknown): void {
    this.group?.check(value);
  }

  override showState(): void {
    this.group?.readOnlyBox.showState();
    super.showState();
    // preConfig is looked up by option key. The loop only disables boxes and enables none, so it
    // runs after the inherited step.
    for (const box of this.cell.querySelectorAll('input')) {
      if (this.preConfig?.[0]?.[box.value]?.disabled) box.disabled = true;
    }
  }
}

registerField('vq.lib.CheckBoxGroup', CheckBoxGroup, ['wux-checkboxgroup']);
