/*
 * Provides a text area for older forms on top of the toolkit's one, choosing the typing filter
 * from its character settings, and registers it for creation by xtype.
 */
import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { type TextAreaSettings, TextArea as ToolkitTextArea } from '../../toolkit/fields/textArea';
import { type CharacterSettings, keyMask } from '../base/keyMask';
import { olderField } from '../base/olderField';

export interface OlderTextAreaSettings extends TextAreaSettings, CharacterSettings {}

/** Takes a text of several lines. */
export class TextArea extends olderField(ToolkitTextArea, 'textArea') {
  /**
   * With "declare" no field is emitted, so a value set during the base constructor isn't reset to
   * undefined afterwards.
   */
  declare validationType?: string;
  declare allowSpaces?: boolean;

  constructor(settings?: OlderTextAreaSettings) {
    super(settings);
  }

  override initComponent(): void {
    // Only a null or undefined result falls back to the mask that the area already has.
    this.maskRe = keyMask(this) ?? this.maskRe;
    super.initComponent();
  }
}

registerType('quorvel-textarea', TextArea);
publish('vq.formelement.TextArea', TextArea);
