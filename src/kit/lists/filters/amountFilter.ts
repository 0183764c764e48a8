import { TextFilter } from './textFilter';

const amount = /^-?(\d+(\.\d*)?|\.\d+)$/;

export class AmountFilter extends TextFilter {
  protected override readonly searchTypes = ['equals', 'lesser', 'greater'];

  protected override canCompare(): boolean {
    return amount.test(this.valueAt(0));
  }
}
