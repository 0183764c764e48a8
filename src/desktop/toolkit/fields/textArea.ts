import { registerType } from '../base/component';
import { TextField, type TextFieldSettings } from './textField';
import './textArea.css';

export interface TextAreaSettings extends TextFieldSettings {
  /** True if the field is as high as its text, within its bounds. */
  grow?: boolean;
}

export function createTextArea(grow = false): HTMLTextAreaElement {
  const input = document.createElement('textarea');
  input.className = 'x-form-text x-form-textarea';
  input.classList.toggle('vq-growing', grow);
  return input;
}

/** A text field of several lines. */
export class TextArea extends TextField {
  declare input: HTMLTextAreaElement;
  grow?: boolean;

  constructor(settings?: TextAreaSettings) {
    super(settings);
  }

  protected override createInput(): HTMLTextAreaElement {
    return createTextArea(this.grow);
  }
}

registerType('textarea', TextArea);
