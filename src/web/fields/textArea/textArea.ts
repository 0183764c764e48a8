import type { LineRules } from '#forms/checks/enteredLines';
import { isYes } from '#kit/fields/base/fieldConfig';
import type { TextControl } from '#kit/fields/base/typing';
import { TextArea as SharedTextArea } from '#kit/fields/textArea/textArea';
import { blockTyping, lengthAttribute } from '../text/blockTyping';
import { areaSize } from './areaSize';
import './textArea.css';

/** Takes several lines of text. The limit of its length follows from the number and the width of the lines. */
export class TextArea extends SharedTextArea {
  NO_ROWS?: number;

  override createTextField(): void {
    super.createTextField();
    this.addClass('jqm-wuxTextArea');
    // Only the item's metadata can make it read-only.
    this.isReadOnly = isYes(this.config.readOnlyInd);
    blockTyping(this.getControl() as TextControl, this.config, this.limits);
  }

  protected override createInput(): HTMLElement {
    return this.createControl('textarea', {
      class: 'wux-textarea wux-textbox',
      wrap: 'virtual',
      ...areaSize(this),
      ...lengthAttribute(this.limits.maxLength),
    });
  }

  /** The browser wraps a long line, so the width of a line is no limit by itself. */
  protected override get limits(): Omit<LineRules, 'label'> {
    const { maxLength, maxNumLines, maxCharsPerLine } = this.config;
    const whole = Number(maxCharsPerLine || 40) * Number(maxNumLines || 0);
    return { maxNumLines, maxLength: maxLength || whole };
  }
}
