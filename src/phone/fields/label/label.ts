import './label.css';
import './wux-label.vqtpl';
import { registerField } from '../base/registerField';
import { CaptionItem } from '../display/captionItem';

/** Shows a text where other fields have their control. */
export class Label extends CaptionItem {
  /** A label has no control to edit, so only code can make it look disabled. */
  override showState(): void {
    for (const text of this.cell.querySelectorAll('.vq-form__label-val')) {
      text.classList.toggle('vq-label__disabled', this.isDisabled());
    }
  }
}

registerField('vq.lib.Label', Label, ['wux-label']);
