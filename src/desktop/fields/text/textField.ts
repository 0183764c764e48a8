/*
 * Builds the single-line text field from the toolkit's own field and `typedText`, adds a style
 * class and a check, and registers the result as 'wux-textfield'.
 */
import { publish } from '#core/registries/publish';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import { judgeText } from '#forms/checks/textChecks';
import { registerType } from '../../toolkit/base/component';
import { TextField as ToolkitTextField } from '../../toolkit/fields/textField';
import { typedText } from './typedText';

/** Takes one line of text, and stores it as it was typed. */
export class TextField extends typedText(ToolkitTextField) {
  protected override derive(settings: object): object {
    // Standing after the spread, this class wins over a `cls` from the inherited settings.
    return { ...super.derive(settings), cls: 'x-form-textField' };
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgeText(value, {
      ...rules,
      ownFault: (_, whole) => this.characterFault(String(whole)),
    });
  }
}

registerType('wux-textfield', TextField);
publish('varnel.formElement.wuxTextField', TextField);
