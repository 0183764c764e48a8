import { element } from '../../document/element';
import { $ } from '../../document/jquery';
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
    this.disabled ||= this.isReadOnly;
    this.createHyperlink();
    this.followLink();
  }

  protected followLink(): void {
    followTaps(this, this.link);
  }

  createHyperlink(): void {
    this.link = element('a', { id: this.itemId, href: '#', class: 'wux-hyperlink' });
    this.link.parentCt = this;
    this.textElement = this.link;
    this.setFormField($(this.link));
    this.wrapper.append(this.link);
  }

  override isDisabled(): boolean {
    return this.disabled;
  }

  /** A link stores nothing, so it still works while the form around it is locked. */
  override setReadOnly(): void {}

  override showState(): void {
    const { disabled } = this;
    this.link.classList.toggle('ui-disabled', disabled);
    this.link.toggleAttribute('disabled', disabled);
    this.link.ariaDisabled = disabled ? 'true' : null;
  }
}
