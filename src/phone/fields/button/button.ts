/*
 * Binds the button's tap listener to the current drawing, and writes its text and tooltip straight
 * into the drawn control. A tap passes the own-tap test and then takesInput before it reaches
 * handleClickEvent.
 */
import { everyTap } from '#kit/document/gestures/repeatedTap';
import './button.css';
import './wux-button.vqtpl';
import { htmlDecode } from '#core/values/texts';
import { ownFieldTaps } from '#kit/document/gestures/ownFieldTaps';
import { listen } from '#kit/document/listen';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { hideTip } from '#kit/responsive/tips';
import { registerField } from '../base/registerField';
import { DisplayItem } from '../display/displayItem';

/** Raises CLICK on a tap. It shows no value. */
export class Button extends DisplayItem {
  override generateFieldSpecificEvents(): void {
    const { control, drawing } = this;
    const isOwnTap = ownFieldTaps(this);
    listen(
      drawing,
      control,
      'click',
      everyTap((event) => {
        if (!isOwnTap(event)) return;
        // A click that code triggers through jQuery also reaches a disabled button.
        if (this.takesInput()) this.handleClickEvent();
      }),
    );
    // Were a tip still open when the drawing goes, it would outlast the control that it describes.
    drawing.own(() => {
      if (control.is('[aria-describedby]')) hideTip();
    });
  }

  /** The text is markup from outside. */
  setText(text: string): void {
    // Null and undefined become the empty text. elemLabel keeps the markup as given, and only the
    // control gets the cleaned form.
    this.elemLabel = String(text ?? '');
    this.control.html(cleanMarkup(this.elemLabel));
  }

  setTooltip(text: string): void {
    this.toolTipMsg = htmlDecode(text);
    this.control.attr('data-original-title', this.toolTipMsg);
  }

  override setFieldLabel(label: string): void {
    super.setFieldLabel(label);
    // The button shows elemLabel rather than the label, so its text is written again after the
    // inherited step.
    this.setText(this.elemLabel);
  }
}

registerField('vq.lib.Button', Button, ['wux-button']);
