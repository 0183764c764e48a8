import '#kit/document/controls/tickedOptions';
import './choices.css';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import { judgeChoice } from '#forms/values/options/judgeChoice';
import { screenViewData } from '#forms/values/texts/shownText';
import { FormElements } from '../base/formElements';

/** A field whose value is chosen among its options. Their rules go by its item type. */
export class ChoiceField extends FormElements {
  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgeChoice(value, this.options, rules);
  }

  override getScreenViewData(): unknown {
    const { itemType, options, bundleKey } = this;
    return screenViewData(this.value, { itemType, options, bundleKey });
  }
}

ChoiceField.prototype.additionalMetadataInd = true;
