/*
 * Extends the toolkit's spinner so that a missing value is reported. The check runs after each
 * step and whenever the field loses the focus, and a caller can also have a value of its own
 * judged.
 */
import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { Spinner, type SpinnerSettings } from '../../toolkit/fields/spinner';
import { type CharacterSettings, keyMask } from '../base/keyMask';
import { olderField } from '../base/olderField';

export interface OlderSpinnerSettings extends SpinnerSettings, CharacterSettings {}

/** A field for a number that the user types or changes in steps. */
export class OlderSpinnerField extends olderField(Spinner, 'spinner') {
  validationType?: string;
  allowSpaces?: boolean;

  constructor(settings?: OlderSpinnerSettings) {
    super(settings);
  }

  override initComponent(): void {
    // Set before the base class initialises, which then finds the final mask. Without a mask for
    // the settings, the one already there stays.
    this.maskRe = keyMask(this) ?? this.maskRe;
    super.initComponent();
    this.on('spin', () => this.askForValue());
  }

  override onBlur(): void {
    super.onBlur();
    this.askForValue();
  }

  spinnerMandatoryValidator(value: unknown): void {
    this.mandatoryValidator(value);
  }
}

registerType('quorvel-spinnerfield', OlderSpinnerField);
publish('vq.formelement.SpinnerField', OlderSpinnerField);
