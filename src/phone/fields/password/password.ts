/*
 * Connects typing, checking and display of a secret: the base class follows the input,
 * judgePassword applies the rules, and a fixed mask stands in for the value in view data.
 */
import './wux-passwordfield.vqtpl';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import { judgePassword } from '#forms/checks/textChecks';
import { passwordMask } from '#forms/values/texts/shownText';
import { FormElements } from '../base/formElements';
import { registerField } from '../base/registerField';

/** Takes a secret. It travels with the form's data, but never into an export. */
export class Password extends FormElements {
  override generateFieldSpecificEvents(): void {
    this.followTyping();
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgePassword(value, rules);
  }

  override getScreenViewData(): string {
    // The same text comes back whatever is stored, so it reveals neither the secret nor its
    // length.
    return passwordMask;
  }
}

registerField('vq.lib.Password', Password, ['wux-passwordfield']);
