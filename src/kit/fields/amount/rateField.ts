import { isPlainAmount } from '#core/numbers/amountFormatter';
import { checkMessage } from '#forms/checks/judge';
import { plainAmount } from '#forms/values/numbers/plainAmount';
import { shownRate } from '#forms/values/numbers/rates';
import { AmountField } from './amountField';

/** Takes a rate. It shows as many decimals as an amount has, but the model keeps them all. */
export class RateField extends AmountField {
  /** A rate has no currency. Formatted at every key, it would lose its further decimals and its sign. */
  protected override build(): void {
    this.linkedCurrComp = undefined;
    this.keyPressFormatting = false;
    super.build();
  }

  protected override readEntry(text: string): string {
    return this.getRawValue(text);
  }

  protected override textOf(value: unknown): string {
    return shownRate(value);
  }

  protected override faultOf(value: unknown): string | undefined {
    const plain = plainAmount(value);
    return isPlainAmount(plain)
      ? this.lengthFault(plain)
      : checkMessage('ERR_INVALID_DECIMAL_NUMBER');
  }
}
