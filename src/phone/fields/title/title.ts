import './title.css';
import './wux-title.vqtpl';
import { registerField } from '../base/registerField';
import { CaptionItem } from '../display/captionItem';

/** Shows a heading across the form. */
export class Title extends CaptionItem {
  /** Only a value changes a heading. */
  override setFieldLabel(): void {}
}

registerField('vq.lib.Title', Title, ['wux-title']);
