import { publish } from '#core/registries/publish';
import { bundleText } from '#core/texts/bundleText';
import type { ClassOf } from '../../forms/items/formItem';
import { registerType } from '../../toolkit/base/component';
import { CheckBox } from '../../toolkit/fields/checkBox';
import { Radio } from '../../toolkit/fields/radio';
import { formBundleOf } from '../base/memberTexts';

function olderBox<Base extends ClassOf<CheckBox>>(Base: Base) {
  return class OlderBox extends Base {
    bundleKey?: string;
    /** The key of the text. It comes from the setting `boxLabel`, which then gets the text itself. */
    private labelKey?: string;

    protected override derive(settings: { id?: string }): object {
      return { ...super.derive(settings), name: settings.id, labelSeparator: '' };
    }

    override initComponent(): void {
      super.initComponent();
      this.labelKey = this.boxLabel;
      this.readLabel();
    }

    /** The text is read again, since code may have made the box before its form. */
    override onRender(parent: HTMLElement, before: Node | null): void {
      this.readLabel();
      super.onRender(parent, before);
    }

    /** Shows another text of the box's bundle. */
    setLabel(key: string): void {
      this.labelKey = key;
      this.readLabel();
    }

    /** Of several radios with one name, only the chosen one sends a value. */
    override getSubmitValue(): unknown {
      return this.checked ? (this.inputValue ?? 'on') : undefined;
    }

    getPrintData(): Record<string, unknown> {
      return this.checked ? { [this.boxLabel ?? '']: true } : {};
    }

    /** Without a bundle, the setting is the text itself. */
    protected getBundleKey(): string | undefined {
      return this.bundleKey;
    }

    private readLabel(): void {
      const bundleKey = this.getBundleKey();
      if (!bundleKey) return;
      this.setBoxLabel(bundleText(bundleKey, this.labelKey ?? ''));
    }
  };
}

export class Checkbox extends olderBox(CheckBox) {}

export class RadioBox extends olderBox(Radio) {
  override initComponent(): void {
    this.boxLabel ||= `LBL_${this.id}`;
    super.initComponent();
  }

  protected override getBundleKey(): string | undefined {
    return this.bundleKey || formBundleOf(this);
  }
}

registerType('quorvel-checkbox', Checkbox);
registerType('quorvel-radio', RadioBox);
publish('vq.formelement.Checkbox', Checkbox);
publish('vq.formelement.RadioBox', RadioBox);
