/*
 * Turns a text field class into one that only displays its value, with "--" standing for a blank.
 * On the way in, `setValue` and `setText` reduce a blank or "--" to an empty string, and
 * `writeValue` makes "--" of it for the screen. The submitted and the checked value go by the
 * shown text.
 */
import type { ClassOf } from '../../forms/items/formItem';
import type { TextField } from '../../toolkit/fields/textField';
import './shownOnly.css';

/** Shown if there is no value. */
export const nothing = '--';

/**
 * Null, undefined, "  " and " -- " count as nothing, but 0 doesn't, since its text is "0".
 */
export const isNothing = (value: unknown): boolean =>
  ['', nothing].includes(String(value ?? '').trim());

/** Makes a field read-only. It looks like a text, and sends nothing while it shows "--". */
export function shownOnly<Base extends ClassOf<TextField>>(Base: Base) {
  return class ShownOnly extends Base {
    override initComponent(): void {
      this.readOnly = true;
      super.initComponent();
      this.addClass('vq-shown-only');
    }

    override setValue(value: unknown): this {
      return super.setValue(isNothing(value) ? '' : value);
    }

    override setText(text: string): void {
      if (isNothing(text)) this.setValue('');
      else super.setText(text);
    }

    override getSubmitValue(): unknown {
      return isNothing(this.getText()) ? '' : super.getSubmitValue();
    }

    override onFocus(): void {
      this.input.classList.add('staticfield_focus');
      super.onFocus();
    }

    override onBlur(): void {
      this.input.classList.remove('staticfield_focus');
      super.onBlur();
    }

    protected override writeContent(): void {
      // The first value takes the same way as later ones, so a blank start also reads "--".
      this.setValue(this.value);
    }

    protected override writeValue(value: unknown): string {
      return isNothing(value) ? nothing : super.writeValue(value);
    }

    protected override getCheckedValue(): unknown {
      return isNothing(this.getText()) ? '' : super.getCheckedValue();
    }
  };
}
