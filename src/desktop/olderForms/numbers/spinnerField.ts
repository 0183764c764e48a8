/*
 * Extends the toolkit's spinner with a choice of typed characters and a check for a missing value.
 * That check runs after each step and on leaving the field, and can also be started from outside
 * with a given value.
 */
import { publish } from '#core/registries/publish';
import { characterMask } from '#forms/checks/characterTypes';
import { registerType } from '../../toolkit/base/component';
import { Spinner, type SpinnerSettings } from '../../toolkit/fields/spinner';
import { olderField } from '../base/olderField';

export interface OlderSpinnerSettings extends SpinnerSettings {
  /** Names the characters that can be typed. */
  validationType?: string;
  /** Adds the space to them. */
  allowSpaces?: boolean;
}

/** Takes a number that the user types, or reaches in steps. */
export class SpinnerField extends olderField(Spinner, 'spinner') {
  /**
   * `declare` emits no field, so nothing here can overwrite a value that the base constructor has
   * assigned from the settings.
   */
  declare validationType?: string;
  declare allowSpaces?: boolean;

  constructor(settings?: OlderSpinnerSettings) {
    super(settings);
  }

  override initComponent(): void {
    this.maskRe = characterMask(this.validationType, this.allowSpaces) ?? this.maskRe;
    super.initComponent();
    this.on('spin', () => this.askForValue());
  }

  override onBlur(): void {
    super.onBlur();
    this.askForValue();
  }

  /**
   * Works on the spinner that is passed in, not on `this`. The old mark goes first, so that only
   * the given value decides about a new one.
   */
  spinnerMandatoryValidator(spinner: SpinnerField, value: unknown): void {
    spinner.clearInvalid();
    spinner.askForValue(value);
  }
}

registerType('quorvel-spinnerfield', SpinnerField);
publish('vq.formelement.SpinnerField', SpinnerField);
