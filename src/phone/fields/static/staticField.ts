import './staticField.css';
import { isEmpty } from '#core/values/kinds';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import type { Count } from '#forms/contract/definition';
import { chosenCurrency, followCurrency } from '#forms/values/numbers/linkedCurrency';
import { screenViewData, shownText } from '#forms/values/texts/shownText';
import { FormElements } from '../base/formElements';
import { registerField } from '../base/registerField';
import { type StaticKind, staticKinds } from './staticKinds';

/** Shows a value as text and takes no input. `staticKinds` says how its component types differ. */
export class StaticField extends FormElements {
  decimalPrecision?: Count;
  /** Holds the value that the text stands for, since a label or a mask cannot be read back. */
  declare private shownValue: unknown;

  get currency(): string | undefined {
    return chosenCurrency(this.model.md, this.linkedCurrComp, this.address);
  }

  private get kind(): Partial<StaticKind> {
    return staticKinds[this.xtype ?? ''] ?? {};
  }

  override generateFieldSpecificEvents(): void {
    const { drawing, linkedCurrComp, model } = this;
    this.showText('');
    if (!linkedCurrComp) return;
    drawing.own(followCurrency(model, linkedCurrComp, () => this.showText(this.shownValue)));
  }

  override getFieldValue(): unknown {
    const { kind, shownValue } = this;
    if (kind.read) return kind.read(shownValue, this);
    return isEmpty(shownValue) ? '' : shownText(shownValue, this);
  }

  override setFieldValue(value: unknown): void {
    const { kind, control } = this;
    const text = shownText(value, this);
    this.shownValue = value;
    if (kind.draw) kind.draw(this, value, text);
    else control.text(text);
  }

  /** Any other type gets its display form from `shownText`, and must not be formatted twice. */
  override formatValue(value: unknown): unknown {
    return this.itemType === 'TEXT' ? super.formatValue(value) : value;
  }

  override getScreenViewData(): unknown {
    return screenViewData(this.shownValue, this);
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return this.kind.judge?.(value, rules, this) ?? super.judgeValue(value, rules);
  }

  override updateValue(value: unknown): void {
    const isRefused = this.kind.refusesInvalid && !isEmpty(value) && !this.validateValue(value);
    if (isRefused) this.markInvalid();
    else super.updateValue(value);
  }

  /** There is no control to disable. */
  override showState(): void {}

  private showText(value: unknown): void {
    this.setFieldValue(value);
    this.updateScreenViewData();
  }
}

// Business code finds each kind under a class name of its own, and may extend one alone.
for (const [type, { name, traits }] of Object.entries(staticKinds)) {
  registerField(name, class extends StaticField {}, [type], traits);
}
