import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { colourText, judgeColour, readColour } from '#forms/values/texts/colours';
import { numberOf } from '../../forms/items/itemSettings';
import { registerType } from '../../toolkit/base/component';
import { TextField } from '../../toolkit/fields/textField';
import { formField } from '../base/formField';
import './colourField.css';

/** A colour has three or six digits, whatever lengths the item has. */
const lengthsOf = ({ minLength, maxLength }: ItemConfig) => ({
  minLength: Math.max(numberOf(minLength) ?? 3, 3),
  maxLength: Math.min(numberOf(maxLength) ?? 6, 6),
});

/** Takes a typed or picked colour, and stores its digits without "#". */
export class ColourField extends formField(TextField) {
  /** Settles when the picker has been loaded, or has failed to load. */
  declare private pickerAdded: Promise<void>;
  /** The picker gives the focus back as it closes, which is no reason to open it again. */
  private isClosing?: boolean;

  override settingsOf(item: ItemConfig) {
    return { ...super.settingsOf(item), ...lengthsOf(item) };
  }

  override initEvents(): void {
    super.initEvents();
    const input = this.input as HTMLInputElement;
    this.trigger.classList.add('vq-colour-trigger');
    this.listen(input, 'close', () => {
      this.isClosing = true;
      this.later(0, () => {
        this.isClosing = false;
      });
    });
    // This key does lead into the picker, once the library has heard of it.
    this.listen(input, 'keydown', (event) => {
      if (event.key !== 'ArrowDown' || !this.takesInput()) return;
      event.preventDefault();
      this.later(0, () => input.click());
    });
    this.pickerAdded = import('#kit/document/controls/colourPicker').then(
      this.whileAlive(({ addColourPicker }) =>
        addColourPicker(this, input, (colour) => this.pick(colour)),
      ),
      (error) => LOGGER.error('The colour picker could not be loaded.', error),
    );
  }

  override get plainValue(): string {
    return colourText(this.getText(), '');
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgeColour(String(value ?? '').replace('#', ''), rules);
  }

  override onFocus(): void {
    super.onFocus();
    if (!this.isClosing) this.onTriggerClick();
  }

  /** After a key such as Tab, the library would move the focus into the picker and keep it there. */
  override onTriggerClick(): void {
    this.pickerAdded.then(() => {
      if (!this.hasFocus || !this.takesInput()) return;
      this.input.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
      this.input.click();
    });
  }

  override syncModelData(tellsAlways?: boolean): void {
    this.setValue(this.plainValue);
    super.syncModelData(tellsAlways);
  }

  override showValue(value: unknown): void {
    super.showValue(value);
    this.showSwatch();
  }

  protected override writeValue(value: unknown): string {
    return colourText(value, '');
  }

  protected override onInput(): void {
    super.onInput();
    this.showSwatch();
  }

  private pick(colour: string): void {
    this.takeEdit(() => this.setValue(colour));
    this.tellChange();
  }

  private showSwatch(): void {
    const digits = readColour(this.getText());
    this.trigger?.style.setProperty('--colour', digits ? `#${digits}` : null);
  }
}

registerType('wux-colorfield', ColourField);
publish('varnel.formElement.colorField', ColourField);
