/*
 * Builds a titled panel: the label, an optional header, and a scroller around the content. The
 * value is not typed by the user but comes in through showValue, which replaces the content with
 * what contentMarkup makes of it.
 */
import { element } from '../../document/element';
import { contentMarkup } from '../../document/markup/cleanMarkup';
import { Field, type FieldTraits } from '../base/field';
import './infoPanel.css';

/** Shows markup from outside, which is its value. */
export class InfoPanel extends Field {
  protected override get traits(): Partial<FieldTraits> {
    return { canValidate: false };
  }

  protected override build(): void {
    this.createPanel();
  }

  createPanel(): void {
    const { wrapper, config } = this;
    const content = this.createControl('div', { class: 'vq-info__content' });
    const label = this.createLabel();
    // The text of the label is the panel's title.
    label.querySelector('.labelDisplayName')?.classList.add('ui-btn-text');
    wrapper.classList.add('vq-info');
    wrapper.append(label);
    // Without a displayNmKey no header is added, and the scroller directly follows the label.
    if (config.displayNmKey) wrapper.append(element('header', {}, config.displayNmKey));
    wrapper.append(element('div', { class: 'vq-info__scroller' }, content));
  }

  override getValue(): unknown {
    return this.value;
  }

  protected override showValue(value: unknown): void {
    // Null and undefined become an empty text, not the words "null" or "undefined", while 0 still
    // becomes "0".
    this.getFormField().html(contentMarkup(String(value ?? '')));
  }
}
