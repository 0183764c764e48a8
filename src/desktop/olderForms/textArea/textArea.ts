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

/** Takes a text of several lines. */
export class TextArea extends olderField(ToolkitTextArea, 'textArea') {
  declare validationType?: string;
  declare allowSpaces?: boolean;

  constructor(settings?: OlderTextAreaSettings) {
    super(settings);
  }

  override initComponent(): void {
    this.maskRe = characterMask(this.validationType, this.allowSpaces) ?? this.maskRe;
    super.initComponent();
  }
}

registerType('quorvel-textarea', TextArea);
publish('vq.formelement.TextArea', TextArea);
