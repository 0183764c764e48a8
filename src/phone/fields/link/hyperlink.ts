import { everyTap } from '#kit/document/gestures/repeatedTap';
import './hyperlink.css';
import './wux-hyperlink.vqtpl';
import { ownFieldTaps } from '#kit/document/gestures/ownFieldTaps';
import { listen } from '#kit/document/listen';
import { registerField } from '../base/registerField';
import { CaptionItem } from '../display/captionItem';

/** Shows a link that leads nowhere. A tap raises CLICK, and the form's handler does the work. */
export class Hyperlink extends CaptionItem {
  override massageFieldSpecificMD(): void {
    this.caption = this.fieldName;
  }

  override generateFieldSpecificEvents(): void {
    super.generateFieldSpecificEvents();
    const isOwnTap = ownFieldTaps(this);
    listen(
      this.drawing,
      this.control,
      'click',
      everyTap((event) => {
        event.preventDefault();
        if (isOwnTap(event) && this.editableInd) this.handleClickEvent();
      }),
    );
  }

  override showState(): void {
    const isDisabled = !this.editableInd;
    this.control.toggleClass('vq-link__disabled', isDisabled);
    this.control.attr('aria-disabled', isDisabled ? 'true' : null);
  }

  /** Unlike other fields, a link that only its item disables is not checked either. */
  override isDisabled(): boolean {
    return !this.editableInd;
  }
}

registerField('vq.lib.Hyperlink', Hyperlink, ['wux-hyperlink']);
