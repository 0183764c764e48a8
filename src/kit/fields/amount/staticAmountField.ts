/*
 * Draws the amount and its export text from the same freshly built settings, and redoes both
 * whenever the linked currency changes.
 */
import { currencyOfAmount, followCurrency } from '#forms/values/numbers/linkedCurrency';
import { screenViewData, shownText } from '#forms/values/texts/shownText';
import { StaticField } from '../static/staticField';

/** Shows an amount with the code of its currency, and follows a change of that. */
export class StaticAmountField extends StaticField {
  linkedCurrComp?: string;

  protected override build(): void {
    super.build();
    const { model, linkedCurrComp } = this;
    if (!linkedCurrComp) return;
    const follow = () => {
      // The amount itself stays the same, so it is only drawn again, and a mark on the field
      // survives.
      this.showValue(this.value);
      this.updateScreenViewData();
    };
    this.own(followCurrency(model, linkedCurrComp, follow));
  }

  override getScreenViewData(): unknown {
    return screenViewData(this.value, this.settings);
  }

  protected override showValue(value: unknown): void {
    this.getFormField().text(shownText(value, this.settings));
  }

  protected get settings() {
    const { config, model, linkedCurrComp, address } = this;
    const currency = currencyOfAmount(model.md, linkedCurrComp, address);
    // Currency and `namesUnlisted` come last, so they win over members of the same name in the
    // config.
    return { ...config, currency, namesUnlisted: true };
  }
}
