/*
 * Defines the text area of older forms, which derives its typing filter from a character type, and
 * makes it available under an xtype and a published name.
 */
import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { TextArea, type TextAreaSettings } from '../../toolkit/fields/textArea';
import { type CharacterSettings, keyMask } from '../base/keyMask';
import { olderField } from '../base/olderField';

export interface OlderTextAreaSettings extends TextAreaSettings, CharacterSettings {}

/** Takes a text of several lines. */
export class OlderTextArea extends olderField(TextArea, 'textArea') {
  validationType?: string;
  allowSpaces?: boolean;

  constructor(settings?: OlderTextAreaSettings) {
    super(settings);
  }

  override initComponent(): void {
    // Runs before the base class initialises, so that the mask is already set there. A mask from
    // the settings stays if the type yields none.
    this.maskRe = keyMask(this) ?? this.maskRe;
    super.initComponent();
  }
}

registerType('quorvel-textarea', OlderTextArea);
publish('vq.formelement.TextArea', OlderTextArea);
