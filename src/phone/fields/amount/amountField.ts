import './wux-amountfield.vqtpl';
import { decimalsOf } from '#core/numbers/currencies';
import { isEmpty } from '#core/values/kinds';
import { type CheckRules, checkMessage, type Verdict } from '#forms/checks/judge';
import {
  type AmountSettings,
  amountLengthFault,
  amountParts,
  judgeAmount,
  typingLengthFault,
  usualAmountLength,
  withoutExcessDecimals,
} from '#forms/values/numbers/amounts';
import { amountInInput } from '#forms/values/numbers/datatypeFormatter';
import { chosenCurrency, followCurrency } from '#forms/values/numbers/linkedCurrency';
import { plainAmount, readAmount } from '#forms/values/numbers/plainAmount';
import { formatWhileTyping } from '#forms/values/numbers/typedAmount';
import { screenViewData } from '#forms/values/texts/shownText';
import { listen } from '#kit/document/listen';
import { followKeys } from '#kit/document/markup/followKeys';
import { NumberField } from '../base/numberField';
import { registerField } from '../base/registerField';

/** All amounts of a form share these two entries of its model. */
const caretEntry = 'selectionStartPosition';
const textEntry = 'OLD_VALUE';

/** Takes an amount of money, and shows it with the decimals and the code of its currency. */
export class AmountField extends NumberField {
  /** With true the amount is formatted and stored at every key, and not only when the user leaves. */
  enableKeyPressAction?: unknown;

  override generateFieldSpecificEvents(): void {
    const { drawing, control, linkedCurrComp } = this;
    if (this.formatsWhileTyping) this.followKeys();
    else {
      this.followTyping({
        refusalOf: (value) => this.lengthFaultOf(value),
        take: (value) => this.updateValue(value === this.getValue() ? value : this.asShown(value)),
      });
    }
    listen(drawing, control, 'keyup', () => this.recordCaret());
    if (!linkedCurrComp) return;
    // The model keeps all decimals, since the next currency may show them again.
    drawing.own(followCurrency(this.model, linkedCurrComp, () => this.reformat()));
  }

  /** Separators would count towards the input's limit, though the field does not count them. */
  override afterTemplateLoad(): void {
    if (!this.formatsWhileTyping) super.afterTemplateLoad();
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgeAmount(value, rules);
  }

  override getScreenViewData(): unknown {
    const { bundleKey, settings } = this;
    return screenViewData(this.value, { itemType: 'AMOUNT', bundleKey, ...settings });
  }

  formatAmountValue(value: unknown): string {
    return amountInInput(value, this.settings);
  }

  /** Formats the input's text in place, and stores it unless its length is wrong. Returns the new text. */
  amountFormatOnKeyPress(): string {
    const { input, model } = this;
    if (!input) return '';
    const typed = { text: input.value, caret: input.selectionEnd ?? input.value.length };
    const decimals = decimalsOf(this.settings.currency);
    const { text, caret } = formatWhileTyping(typed, decimals, Number(model.getValue(caretEntry)));
    input.value = text;
    input.setSelectionRange(caret, caret);
    model.updateField(textEntry, text);
    this.recordCaret();
    const fault = text ? typingLengthFault(typed.text, this) : undefined;
    if (fault === undefined) this.values.accept(readAmount(text));
    else this.refuse(fault);
    return text;
  }

  /** Returns false, and marks the field, when the amount has no room for another character. */
  lengthValidation(): boolean {
    const limit = isEmpty(this.maxLength) ? usualAmountLength() : Number(this.maxLength);
    const isFull = plainAmount(this.getFieldValue()).length >= limit;
    this.setValid(!isFull);
    if (isFull) this.markInvalid(checkMessage('ERR_MAXLENGTH_EXCEED', this.fieldName, limit));
    else this.clearInvalid();
    return !isFull;
  }

  protected override displayText(stored: unknown): string {
    return this.formatAmountValue(stored);
  }

  protected override editText(stored: unknown): string {
    return this.formatsWhileTyping
      ? amountParts(stored, this.settings).number
      : super.editText(stored);
  }

  protected override readText(text: string): string {
    return readAmount(text, this.settings.currency);
  }

  /** The form sends no more decimals than the user reads. */
  private asShown(value: unknown): string {
    return withoutExcessDecimals(plainAmount(value), this.settings);
  }

  /** A visit to an amount that the server has sent is no entry. */
  private lengthFaultOf(value: unknown): string | undefined {
    return value === this.getValue() ? undefined : amountLengthFault(plainAmount(value), this);
  }

  private get formatsWhileTyping(): boolean {
    return this.enableKeyPressAction === true;
  }

  private get settings(): AmountSettings & { vType?: string } {
    const { appendCurrMode, decimalPrecision, vType } = this;
    const currency = chosenCurrency(this.model.md, this.linkedCurrComp, this.address);
    return { currency, appendCurrMode, decimalPrecision, vType };
  }

  /** Every key is stored or refused at once, so leaving only has to judge what the model holds. */
  private followKeys(): void {
    this.followTyping({
      refusalOf: () => this.values.refusal,
      take: () => this.updateValue(this.getValue() ?? ''),
    });
    if (!this.input) return;
    followKeys(this.drawing, this.input, (isReadable) => {
      if (isReadable) this.amountFormatOnKeyPress();
      else this.refuse(checkMessage('ERR_INVALID_AMOUNT'));
    });
  }

  private recordCaret(): void {
    this.model.updateField(caretEntry, this.input?.selectionEnd);
  }
}

registerField('vq.lib.AmountField', AmountField, ['wux-amountfield'], { dataType: 'AMOUNT' });
