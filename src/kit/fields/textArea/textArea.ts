/*
 * Swaps the input of a text field for a textarea, and adds a check of its lines. linesFault serves
 * both validator, which shows the fault at once, and faultOf, which only returns it.
 */
import { enteredLinesFault, type LineRules } from '#forms/checks/enteredLines';
import { marksOf } from '../base/fieldMarks';
import { TextField } from '../text/textField';
import './textArea.css';

/** Takes several lines of text. */
export class TextArea extends TextField {
  /** Marks a text that breaks a limit of lines or length. */
  validator(text: string): void {
    const fault = this.linesFault(text);
    if (fault !== undefined) marksOf(this).show(fault, false);
  }

  protected override createInput(): HTMLElement {
    return this.createControl('textarea', { class: 'wux-textbox' });
  }

  protected override faultOf(value: unknown): string | undefined {
    // The inherited check runs only when linesFault finds nothing, so one message at most comes
    // back.
    return this.linesFault(String(value)) ?? super.faultOf(value);
  }

  protected get limits(): Omit<LineRules, 'label'> {
    return this.config;
  }

  private linesFault(text: string): string | undefined {
    return enteredLinesFault(text, { ...this.limits, label: this.labelMarkup });
  }
}
