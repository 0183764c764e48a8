import './textArea.css';
import './wux-textarea.vqtpl';
import { isString } from '#core/values/kinds';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import { judgeTextArea, shortTextAreaFault, textAreaFault } from '#forms/checks/textChecks';
import type { Count } from '#forms/contract/definition';
import { FormElements } from '../base/formElements';
import { registerField } from '../base/registerField';

/** Takes several lines of text. A text that is too short stays out of the model. */
export class Textarea extends FormElements {
  override generateFieldSpecificEvents(): void {
    this.followTyping({ refusalOf: (text) => shortTextAreaFault(String(text), this) });
  }

  /** A text area knows one kind of line break. While its text stands for the stored one, that keeps its own. */
  override getFieldValue(): string {
    const [text, stored] = [String(super.getFieldValue()), this.getValue()];
    return isString(stored) && stored.replace(/\r\n?/g, '\n') === text ? stored : text;
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    const { maxNumLines, maxCharsPerLine } = this;
    return judgeTextArea(value, { ...rules, maxNumLines, maxCharsPerLine });
  }

  /** A long text has no display form. */
  override formatValue(value: unknown): unknown {
    return value;
  }

  /** Tests the shown text against the limits of lines and length, and marks the result. */
  checkTextareaValidation(): boolean {
    const fault = textAreaFault(String(this.getFieldValue()), this);
    this.setValid(fault === undefined);
    if (fault === undefined) this.clearInvalid();
    else this.markInvalid(fault);
    return fault === undefined;
  }

  // A new limit counts from the next check on.

  setMaxNumLines(limit: Count): void {
    this.maxNumLines = limit;
  }

  setMaxLength(limit: Count): void {
    this.maxLength = limit;
  }

  setMaxCharsPerLine(limit: Count): void {
    this.maxCharsPerLine = limit;
  }
}

registerField('vq.lib.Textarea', Textarea, ['wux-textarea'], { showsSuccess: true });
