import { isSecondTap } from '#core/events/secondTap';
import { isBoolean } from '#core/values/kinds';
import type { Item } from '../../toolkit/base/container';
import { Button } from '../../toolkit/buttons/button';
import { Composite, type CompositeSettings } from '../../toolkit/fields/composite';
import { blankMessage, bundleOf, type OlderSettings, textOfKey } from '../base/memberTexts';
import type { OlderTextSettings } from '../text/olderTextField';
import { buttonTextOf, type LookupSettings } from './lookupButton';
import { LookupText } from './lookupText';
import './lookupBox.css';

export interface LookupBoxSettings extends CompositeSettings, LookupSettings {
  required?: boolean;
  conditional?: boolean;
  readOnly?: boolean;
  plainLabel?: string;
  /** Judges the value. A boolean accepts it, and anything else is the message of a refusal. */
  changeFunction?(lookup: LookupBox): unknown;
  /** Runs when the user has left the text. */
  blurFunction?(): void;
}

/** A text and the button of its list, under one label. Code finds the two by the id of the whole. */
export abstract class LookupBox extends Composite implements LookupSettings {
  bundleKey?: string;
  buttonTextKey?: string;
  handler?: LookupSettings['handler'];
  lookupMetadata?: LookupSettings['lookupMetadata'];
  required?: boolean;
  conditional?: boolean;
  readOnly?: boolean;
  /** Names the field in messages and print data. */
  declare plainLabel: string;
  changeFunction?: LookupBoxSettings['changeFunction'];
  blurFunction?: LookupBoxSettings['blurFunction'];
  declare protected text: LookupText;
  declare protected button: Button;
  declare private isJudging: boolean;

  constructor(settings?: LookupBoxSettings) {
    super(settings);
  }

  protected override derive(settings: LookupBoxSettings): object {
    return { ...super.derive(settings), name: settings.id };
  }

  override initComponent(): void {
    const { id, name, bundleKey, required, conditional, readOnly } = this;
    this.fieldLabel ||= `LBL_${id}`;
    const { fieldLabel } = this;
    const ofText: OlderTextSettings & OlderSettings = {
      ...{ name, bundleKey, fieldLabel, required, conditional, readOnly },
      id: `${id}text`,
    };
    this.text = new LookupText(ofText);
    this.button = new Button({
      id: `${id}button`,
      cls: 'buttonCls',
      minWidth: 60,
      handler: (_button, event) => {
        // A screen's own action may send something.
        if (!isSecondTap(event as MouseEvent)) this.pressButton();
      },
    });
    this.isJudging = false;
    (this.items as Item[]) = [this.text, this.button];
    super.initComponent();
    this.addClass('vq-lookup-box');
    this.text.on('afterrender', () => this.text.on('fill', () => this.takeFilled()));
  }

  /** The form, which may have the texts, is known only now. */
  override onRender(parent: HTMLElement, before: Node | null): void {
    this.plainLabel ||= textOfKey(bundleOf(this, 'lookup'), this.fieldLabel ?? '');
    this.button.setText(buttonTextOf(this));
    super.onRender(parent, before);
  }

  /** The label is that of the text. */
  override useLabel(label: HTMLLabelElement): void {
    this.text.useLabel(label);
  }

  override setFieldLabel(text: string): void {
    this.text.setFieldLabel(text);
  }

  getValue(): string {
    return this.text.getText();
  }

  setValue(value: unknown): this {
    this.text.setValue(value);
    return this;
  }

  markInvalid(message?: string): void {
    this.text.markInvalid(message || blankMessage('lookup', this.plainLabel, this));
  }

  /** A value that is still missing keeps its mark. */
  clearInvalid(): void {
    if (this.text.getMessage() && this.required && this.isBlank()) this.markInvalid();
    else this.text.clearInvalid();
  }

  /** Judges the value anew. */
  changeFn(): void {
    this.clearInvalid();
    this.judge();
  }

  getPrintData(): Record<string, unknown> {
    return { [this.plainLabel]: this.getValue() };
  }

  protected abstract pressButton(): void;

  /** Code has set the value, so an earlier refusal is over. */
  protected takeFilled(): void {
    this.clearInvalid();
  }

  protected isBlank(): boolean {
    return this.getValue().trim() === '';
  }

  /** The screen's function may set another value, which it isn't asked about again. */
  protected judge(): void {
    if (!this.changeFunction || this.isJudging) return;
    this.isJudging = true;
    try {
      const answer = this.changeFunction(this);
      if (isBoolean(answer)) this.fireEvent('valid', this);
      else this.markInvalid(String(answer ?? ''));
    } finally {
      this.isJudging = false;
    }
  }
}
