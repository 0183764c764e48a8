import './wux-checkbox.vqtpl';
import { type CheckRules, judge, type Verdict } from '#forms/checks/judge';
import { isTicked, tickedValue } from '#forms/values/options/switches';
import { listen } from '#kit/document/listen';
import { registerField } from '../base/registerField';
import { ChoiceField } from '../choice/choiceField';

/** Stores the key of its first option while it is ticked, and the empty text otherwise. */
export class CheckBox extends ChoiceField {
  override generateFieldSpecificEvents(): void {
    listen(this.drawing, this.control, 'change', () => this.updateValue(this.getFieldValue()));
  }

  override getFieldValue(): string {
    return this.control.prop('checked') ? tickedValue(this.options) : '';
  }

  override setFieldValue(value: unknown): void {
    this.control.prop('checked', isTicked(this.options, value));
  }

  /** A stored "N" shows no tick, and so does not satisfy a mandatory box. */
  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judge(isTicked(this.options, value) ? tickedValue(this.options) : '', rules);
  }

  /** The same class serves in view mode. */
  override takesInput(): boolean {
    return super.takesInput() && this.mode !== 'view';
  }

  override showState(): void {
    this.control.prop('disabled', !this.takesInput());
  }
}

registerField('vq.lib.CheckBox', CheckBox, ['wux-checkbox']);
