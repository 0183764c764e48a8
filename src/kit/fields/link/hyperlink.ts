import { element } from '../../document/element';
import { followTaps } from '../base/taps';
import { CaptionItem } from '../label/captionItem';
import './hyperlink.css';

/** Shows a link that leads nowhere. A tap raises CLICK, and the form's handler does the work. */
export class Hyperlink extends CaptionItem {
  declare protected link: HTMLElement;

  /** Scripts find the link itself by the item id. */
  protected override createWrapper(): HTMLElement {
    const wrapper = super.createWrapper();
    wrapper.removeAttribute('id');
    return wrapper;
  }

  protected override build(): void {
    this.createHyperlink();
    this.followLink();
  }

  protected followLink(): void {
    followTaps(this, this.link);
  }

  createHyperlink(): void {
    this.link = element('a', { id: this.itemId, href: '#', class: 'wux-hyperlink' });
    this.link.parentCt = this;
    this.place = this.link;
    this.wrapper.append(this.link);
  }

  override showState(): void {
    const isDisabled = this.isDisabled();
    this.link.classList.toggle('ui-disabled', isDisabled);
    this.link.toggleAttribute('disabled', isDisabled);
    this.link.ariaDisabled = isDisabled ? 'true' : null;
  }
}
