import { isPlainAmount } from '#core/numbers/amountFormatter';
import { checkMessage } from '#forms/checks/judge';
import { plainAmount } from '#forms/values/numbers/plainAmount';
import { shownRate } from '#forms/values/numbers/rates';
import { AmountField } from './amountField';

/** Takes a rate. It shows as many decimals as an amount has, but the model keeps them all. */
export class RateField extends AmountField {
  protected override textOf(value: unknown): string {
    return shownRate(value);
  }

  protected override faultOf(value: unknown): string | undefined {
    return isPlainAmount(plainAmount(value))
      ? undefined
      : checkMessage('ERR_INVALID_DECIMAL_NUMBER');
  }
}
