import { element } from '../../document/element';
import { listen } from '../../document/listen';
import { Field } from '../base/field';

/** Holds a value out of sight. */
export class HiddenField extends Field {
  /** It takes no room, even once it is shown. */
  protected override createWrapper(): HTMLElement {
    return element('div', { id: this.itemId, 'data-item-id': this.itemId });
  }

  protected override build(): void {
    const input = this.createControl('input', { type: 'hidden', class: 'wux-hiddenfield' });
    this.wrapper.append(input);
    // A script may write into the input. Nobody is asked whether the value is valid.
    listen(this, input, 'change', () => this.setValue(input.value, true));
  }
}
