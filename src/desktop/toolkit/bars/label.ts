/*
 * Draws a text in a span of its own, and lets callers replace it before or after rendering.
 */
import { Component, type ComponentSettings, registerType } from '../base/component';
import { type Content, setText } from '../base/setContent';

export interface LabelSettings extends ComponentSettings {
  text?: string;
}

/** Shows a text. */
export class Label extends Component {
  text?: Content;

  constructor(settings?: LabelSettings) {
    super(settings);
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('span');
    setText(this.element, this.text);
    super.onRender(parent, before);
  }

  setText(text: Content): void {
    this.text = text;
    // This calls the imported function, not the method. Before rendering there is no element, so
    // the text is only stored and `onRender` draws it.
    if (this.rendered) setText(this.element, text);
  }
}

registerType('label', Label);
