import { publish } from '#core/registries/publish';
import { characterMask } from '#forms/checks/characterTypes';
import { registerType } from '../../toolkit/base/component';
import { type TextAreaSettings, TextArea as ToolkitTextArea } from '../../toolkit/fields/textArea';
import { olderField } from '../base/olderField';

export interface OlderTextAreaSettings extends TextAreaSettings {
  /** Names the characters that can be typed. */
  validationType?: string;
  /** Adds the space to them. */
  allowSpaces?: boolean;
}

/** Lines of text have fewer types than a single one. Any other lets all characters pass. */
const filteredTypes = ['alphaNumeric', 'numeric', 'portalSupported'];

/** Takes a text of several lines. */
export class TextArea extends olderField(ToolkitTextArea, 'textArea') {
  declare validationType?: string;
  declare allowSpaces?: boolean;

  constructor(settings?: OlderTextAreaSettings) {
    super(settings);
  }

  override initComponent(): void {
    const { validationType = '', allowSpaces } = this;
    if (filteredTypes.includes(validationType)) {
      this.maskRe = characterMask(validationType, allowSpaces);
    }
    super.initComponent();
  }
}

registerType('quorvel-textarea', TextArea);
publish('vq.formelement.TextArea', TextArea);
