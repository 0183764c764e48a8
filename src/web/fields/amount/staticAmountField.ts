import { StaticAmountField as SharedStaticAmount } from '#kit/fields/amount/staticAmountField';

/** Shows an amount without the code of its currency, which only says how many decimals there are. */
export class StaticAmountField extends SharedStaticAmount {
  protected override build(): void {
    super.build();
    this.getControl()?.classList.add('amount-container');
  }

  protected override get settings() {
    return { ...super.settings, appendCurrMode: undefined };
  }
}
