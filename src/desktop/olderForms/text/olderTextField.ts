import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { characterMask, characterMessage, isAddressType } from '#forms/checks/characterTypes';
import { keepSelection } from '../../fields/text/keepSelection';
import { registerType } from '../../toolkit/base/component';
import { TextField, type TextFieldSettings } from '../../toolkit/fields/textField';
import { validationTypes } from '../../toolkit/fields/validationTypes';
import type { CharacterSettings } from '../base/keyMask';
import { olderField } from '../base/olderField';

export interface OlderTextSettings extends TextFieldSettings, CharacterSettings {
  /** The pattern of which the whole value has to consist. It comes from a type with characters of its own. */
  globalRe?: RegExp;
}

/** Says whether the matches of a pattern make up a whole text. */
function consistsOf(text: string, pattern: RegExp): boolean {
  const flags = pattern.flags.includes('g') ? pattern.flags : `${pattern.flags}g`;
  const matches = text.matchAll(new RegExp(pattern, flags));
  return [...matches].reduce((length, [match]) => length + match.length, 0) >= text.length;
}

/** A field for one line of text, which refuses characters that its type doesn't allow. */
export class OlderTextField extends olderField(TextField, 'text') {
  declare validationType: string;
  declare allowSpaces: boolean;
  globalRe?: RegExp;
  /** Screens also call this, and pass whether the text is complete. */
  override validator?: (text: string, isComplete?: boolean) => boolean | string;

  constructor(settings?: OlderTextSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      validationType: 'none',
      allowSpaces: false,
      vtype: 'invalidChars',
      cls: 'x-form-textField',
    };
  }

  override initComponent(): void {
    const mask = characterMask(this.validationType, this.allowSpaces);
    if (mask) Object.assign(this, { maskRe: mask, globalRe: mask });
    this.validator ??= (text, isComplete) => this.hasValidCharacters(text, isComplete);
    super.initComponent();
  }

  /** Called by screens on "keyup" if each character has to be checked. */
  customValidator({ keyCode }: KeyboardEvent): boolean {
    const text = this.getText();
    const isLetter = keyCode >= 'A'.charCodeAt(0) && keyCode <= 'Z'.charCodeAt(0);
    if (this.validationType === 'alphaNumericToUpper' && isLetter) {
      keepSelection(this.input, () => this.setText(text.toUpperCase()));
    }
    return this.hasValidCharacters(text, true);
  }

  /**
   * Says whether the characters are allowed. An address is only checked when it is complete. The message about a
   * refused text is stored in the field.
   */
  private hasValidCharacters(text: string, isComplete = false): boolean {
    const { validationType, allowSpaces, globalRe } = this;
    const isAddress = isAddressType(validationType);
    if (!text || !globalRe || (isAddress && !isComplete) || consistsOf(text, globalRe)) return true;
    this.invalidText = characterMessage(validationType, allowSpaces) ?? this.invalidText;
    this.vtypeText = this.invalidText;
    if (isAddress) this.markInvalid(this.invalidText);
    return false;
  }
}

validationTypes.invalidChars = { test: () => true, text: '' };

/** Refuses texts in a mail that could be markup or code. */
validationTypes.specialCharactersCompMail = {
  test: (text) => !/[!"&;<=>{}]/.test(text),
  get text() {
    return frameworkText('ERR_INVALID_FIELD', 'Enter a valid value.');
  },
};

registerType('quorvel-textfield', OlderTextField);
publish('vq.formelement.TextField', OlderTextField);
