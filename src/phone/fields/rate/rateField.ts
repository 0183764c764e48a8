import './wux-ratefield.vqtpl';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import { judgeRate, shownRate } from '#forms/values/numbers/rates';
import { screenViewData } from '#forms/values/texts/shownText';
import { NumberField } from '../base/numberField';
import { registerField } from '../base/registerField';

/** Takes a rate. It shows as many decimals as an amount has, but the model keeps them all. */
export class RateField extends NumberField {
  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgeRate(value, rules);
  }

  override getScreenViewData(): unknown {
    return screenViewData(this.value, { itemType: 'RATE_FIELD', bundleKey: this.bundleKey });
  }

  protected override displayText(stored: unknown): string {
    return shownRate(stored);
  }
}

registerField('vq.lib.RateField', RateField, ['wux-ratefield'], { dataType: 'AMOUNT' });
