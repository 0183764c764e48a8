import { publish } from '#core/registries/publish';
import { showLookupWin } from '../../lookups/lookupWindow';
import { registerType } from '../../toolkit/base/component';
import { LookupBox } from './lookupBox';
import { pressLookup } from './lookupButton';

/** Takes a text, or what the screen makes of a record that the user chooses in a list. */
export class LookUp extends LookupBox {
  override initComponent(): void {
    super.initComponent();
    const { text, button } = this;
    text.on('blur', () => this.leaveText());
    // Screens hear of the way on to the button as of a click, though its action doesn't run.
    text.on('keydown', (_text, event: KeyboardEvent) => {
      if (event.key === 'Tab' && !event.shiftKey) button.fireEvent('click', button, event);
    });
    button.on('render', () => {
      // The way back passes over the button.
      this.listen(button.element, 'keyup', ({ key, shiftKey }) => {
        if (key === 'Tab' && shiftKey) text.focus();
      });
    });
  }

  protected override pressButton(): void {
    const list = pressLookup(this);
    if (list) showLookupWin(list);
  }

  /** Only a lookup that needs a value is judged here. */
  private leaveText(): void {
    if (this.required) {
      if (this.isBlank()) this.markInvalid();
      else this.clearInvalid();
    }
    this.blurFunction?.();
    if (this.required) this.changeFn();
  }
}

registerType('quorvel-lookup', LookUp);
publish('vq.formelement.LookUp', LookUp);
