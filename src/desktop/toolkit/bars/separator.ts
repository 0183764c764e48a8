import { Component, registerType } from '../base/component';
import './separator.css';

/** Draws a line between the entries of a bar or a menu. */
export class Separator extends Component {
  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    this.element.role = 'separator';
    this.element.classList.add('vq-separator');
  }
}

registerType('separator', Separator);
