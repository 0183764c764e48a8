import { element } from '../../document/element';
import { CaptionItem } from '../label/captionItem';
import './title.css';

/** Shows a heading across the form. */
export class Title extends CaptionItem {
  customcontainerClass?: string;
  customctlCls?: string;

  /** The key of its label is the heading itself, and is not looked up. */
  protected override build(): void {
    const { displayNmKey, plainLbl } = this.config;
    this.captionMarkup = (displayNmKey?.trim() ? displayNmKey : plainLbl) ?? '';
    const heading = element('h1', { class: this.customctlCls || 'vq-field__title' });
    this.addClass(this.customcontainerClass ?? '');
    this.wrapper.append(heading);
    this.textElement = heading;
  }
}
