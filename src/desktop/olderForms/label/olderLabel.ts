import { publish } from '#core/registries/publish';
import type { ComponentSettings } from '../../toolkit/base/component';
import { Component, registerType } from '../../toolkit/base/component';
import { setContent, setText } from '../../toolkit/base/setContent';
import { formBundleOf, textOfKey } from '../base/memberTexts';
import './olderLabel.css';

export interface OlderLabelSettings extends ComponentSettings {
  bundleKey?: string;
  /** The key of the text in the bundle. */
  text?: string;
  /** Content that replaces the text of the bundle. */
  rawText?: string;
}

/** Shows a text of the form's bundle. */
export class OlderLabel extends Component {
  bundleKey?: string;
  text?: string;
  rawText?: string;

  constructor(settings?: OlderLabelSettings) {
    super(settings);
  }

  protected override derive(settings: { id?: string }): object {
    return { ...super.derive(settings), name: settings.id };
  }

  override initComponent(): void {
    super.initComponent();
    this.addClass('vq-older-label');
  }

  /** Returns no data, since a label isn't printed. */
  getPrintData(): object {
    return {};
  }

  protected override writeContent(): void {
    const { element, rawText, text, id, bundleKey } = this;
    if (rawText) setContent(element, rawText);
    else setText(element, textOfKey(bundleKey || formBundleOf(this), text || `LBL_${id}`));
  }
}

registerType('quorvel-label', OlderLabel);
publish('vq.formelement.Label', OlderLabel);
