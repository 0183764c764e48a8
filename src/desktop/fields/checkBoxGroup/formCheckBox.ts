import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { type CheckRules, judge, refusedWith, type Verdict } from '#forms/checks/judge';
import { registerType } from '../../toolkit/base/component';
import { CheckBoxGroup } from './checkBoxGroup';

/** Stores the key of its box while that is ticked. */
export class FormCheckBox extends CheckBoxGroup {
  override getValue(): unknown {
    return this.getChecked()
      .map(({ inputValue }) => inputValue)
      .join();
  }

  /** For a box without a text, the key says in exports and prints that it is ticked. */
  override getChosenTexts(): string[] {
    return this.getChecked().map(({ boxLabel, inputValue }) => boxLabel || String(inputValue));
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    const verdict = judge(value, rules);
    return verdict.isValid
      ? verdict
      : refusedWith(rules.standingFault ?? frameworkText('ERR_PLEASE_SELECT', 'Please select'));
  }
}

registerType('wux-checkbox', FormCheckBox);
publish('varnel.formElement.checkbox', FormCheckBox);
