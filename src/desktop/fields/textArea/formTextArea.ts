import { publish } from '#core/registries/publish';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import { judgeLines } from '#forms/checks/textChecks';
import type { Count } from '#forms/contract/definition';
import { registerType } from '../../toolkit/base/component';
import { createTextArea } from '../../toolkit/fields/textArea';
import { FormTextField } from '../text/formTextField';

/** Takes several lines of text, and stores them at each leaving. */
export class FormTextArea extends FormTextField {
  maxNumLines?: Count;
  maxCharsPerLine?: Count;
  /** Any text here makes line breaks count towards the length. */
  respectNewLineChar?: string;
  /** True if the field is as high as its text. */
  grow?: boolean;

  protected override derive(settings: object): object {
    return { ...super.derive(settings), cls: 'varnel-textarea' };
  }

  override get storesOnLeaving(): boolean {
    return true;
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    const { maxNumLines, maxCharsPerLine, respectNewLineChar } = this;
    return judgeLines(value, {
      ...rules,
      maxNumLines,
      maxCharsPerLine,
      countsLineBreaks: Boolean(respectNewLineChar),
      ownFault: (_, whole) => this.characterFault(String(whole)),
    });
  }

  protected override createInput(): HTMLTextAreaElement {
    return createTextArea(this.grow);
  }
}

registerType('wux-textarea', FormTextArea);
publish('varnel.formElement.TextArea', FormTextArea);
