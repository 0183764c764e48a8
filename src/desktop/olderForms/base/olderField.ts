import type { ClassOf } from '../../forms/items/formItem';
import type { Field } from '../../toolkit/fields/field';
import {
  asksForValue,
  blankMessage,
  bundleOf,
  type MemberKind,
  markerOf,
  type OlderSettings,
  refusesBlank,
  textOfKey,
} from './memberTexts';

/**
 * Extends a field of the toolkit for the older forms, which server screens build by class or by type. Its label and
 * its message for a missing value come from the bundle of its form, and its name is its id.
 */
export function olderField<Base extends ClassOf<Field>>(Base: Base, kind: MemberKind) {
  return class OlderField extends Base {
    bundleKey?: string;
    combundleKey?: string;
    required?: boolean;
    conditional?: boolean;
    lookup?: boolean;
    /** The name of the field in messages and print data. */
    declare plainLabel: string;
    /** The key of the label's text. It comes from the setting `fieldLabel`, which then gets the text itself. */
    private labelKey?: string;

    protected override derive(settings: OlderSettings): object {
      return {
        ...super.derive(settings),
        name: settings.id,
        labelSeparator: '',
        messagePlace: 'below',
      };
    }

    override initComponent(): void {
      this.labelKey = this.fieldLabel || `LBL_${this.id}`;
      if (refusesBlank(kind, this)) this.allowBlank = false;
      this.readLabel();
      super.initComponent();
    }

    /** The texts are read again, since code may have made the field before its form. */
    override onRender(parent: HTMLElement, before: Node | null): void {
      this.readLabel();
      super.onRender(parent, before);
      if (this.required) this.input.ariaRequired = 'true';
    }

    /** Replaces any mark by the one for a missing value. */
    mandatoryValidator(value: unknown): void {
      this.clearInvalid();
      this.askForValue(value);
    }

    /** Marks a field without a value, also one that is required under some conditions only. */
    askForValue(value: unknown = this.getCheckedValue()): void {
      if (!asksForValue(kind, this) || !this.isBlank(value)) return;
      this.markInvalid(this.getBlankText());
      this.mark.isOwn = true;
    }

    getPrintData(): Record<string, unknown> {
      return { [this.plainLabel]: this.getValue() };
    }

    protected override getBlankText(): string {
      return this.blankText ?? blankMessage(kind, this.plainLabel, this);
    }

    /** Sets the label. The field also calls this with the same text, which doesn't count as a change. */
    override setFieldLabel(text: string): void {
      if (text !== this.fieldLabel) this.labelKey = undefined;
      super.setFieldLabel(text);
    }

    /** A mark doesn't outlast its reason if code sets another value. A lookup judges its text by itself. */
    protected override keepValue(value: unknown): void {
      const isOther = String(value ?? '') !== String(this.value ?? '');
      super.keepValue(value);
      if (isOther && !this.lookup && this.getMessage()) this.validate();
    }

    /** Reads the label's text from the field's bundle, unless code has set another text. */
    protected readLabel(): void {
      if (!this.labelKey) return;
      this.plainLabel = textOfKey(bundleOf(this, kind), this.labelKey);
      this.fieldLabel = this.plainLabel;
      this.marker = markerOf(kind, this.plainLabel, this);
    }
  };
}
