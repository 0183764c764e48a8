import './colourField.css';
import './wux-colorfield.vqtpl';
import { LOGGER } from '#core/log/logger';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import { colourText, judgeColour, readColour } from '#forms/values/texts/colours';
import { listen } from '#kit/document/listen';
import { FormElements } from '../base/formElements';
import { registerField } from '../base/registerField';

const pickerButton = '[data-item-id="vq-colorpicker"]';

/** Takes a typed or picked colour, and stores it as "#" and six capital digits. */
export class ColourField extends FormElements {
  /** Settles when the picker has been loaded, or has failed to load. */
  declare private pickerAdded: Promise<void>;

  override generateFieldSpecificEvents(): void {
    const { drawing } = this;
    const input = this.control[0] as HTMLInputElement;
    this.followTyping({ take: (entered) => this.take(entered) });
    listen(drawing, input, 'input', () => this.showSwatch(input.value));
    listen(drawing, this.compRef.find(pickerButton), 'click', () => this.onTriggerClick());
    this.pickerAdded = import('#kit/document/controls/colourPicker').then(
      drawing.whileAlive(({ addColourPicker }) =>
        addColourPicker(drawing, input, (colour) => this.updateValue(colour)),
      ),
      (error) => LOGGER.error('The colour picker could not be loaded.', error),
    );
  }

  /** Opens the picker without giving the input the focus, so that no keyboard comes up. */
  onTriggerClick(): void {
    this.pickerAdded.then(() => this.takesInput() && this.control[0]?.click());
  }

  /** Only the form's wrapper passes false, for a value that the model holds already. */
  override setValue(value: unknown, updatesModel = true): void {
    super.setValue(value, updatesModel);
  }

  override updateValue(value: unknown): void {
    super.updateValue(colourText(value));
  }

  override setFieldValue(value: unknown): void {
    super.setFieldValue(colourText(value));
    this.showSwatch(value);
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgeColour(value, rules);
  }

  override showState(): void {
    super.showState();
    this.compRef.find(pickerButton).attr('disabled', this.editableInd ? null : 'disabled');
  }

  /** The server may write a colour in another form. While the input shows that colour, nothing has changed. */
  private take(entered: unknown): void {
    const stored = this.getValue() ?? '';
    if (entered === colourText(stored)) super.updateValue(stored);
    else this.updateValue(entered);
  }

  private showSwatch(value: unknown): void {
    const swatch = this.cell.querySelector<HTMLElement>('.vq-form__swatch');
    swatch?.style.setProperty('--colour', readColour(value) ? colourText(value) : null);
  }
}

registerField('vq.lib.ColorPicker', ColourField, ['wux-colorfield']);
