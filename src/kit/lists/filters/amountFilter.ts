/*
 * Lets a text filter compare only once its first value is a plain decimal number.
 */
import { TextFilter } from './textFilter';

/**
 * Takes "5." and ".5", but neither "1,000" nor "+5".
 */
const amount = /^-?(\d+(\.\d*)?|\.\d+)$/;

export const isAmount = (text: string): boolean => amount.test(text);

export class AmountFilter extends TextFilter {
  protected override readonly searchTypes = ['equals', 'lesser', 'greater'];

  protected override canCompare(): boolean {
    return isAmount(this.valueAt(0));
  }
}
