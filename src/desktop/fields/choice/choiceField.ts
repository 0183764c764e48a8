import type { CheckRules, Verdict } from '#forms/checks/judge';
import { judgeChoice } from '#forms/values/options/judgeChoice';
import { chosenOptions, type Option } from '#forms/values/options/optionList';
import { emptyText } from '#forms/values/texts/shownText';
import type { ClassOf } from '../../forms/items/formItem';
import type { Field } from '../../toolkit/fields/field';
import { formField } from '../base/formField';

/** Makes a field of the toolkit one of a form whose user chooses among options. */
export function choiceField<Base extends ClassOf<Field>>(Base: Base) {
  return class ChoiceField extends formField(Base) {
    declare options: readonly Option[];

    override judgeValue(value: unknown, rules: CheckRules): Verdict {
      return judgeChoice(value, this.options, rules);
    }

    /** Returns the texts of what is chosen. An export and a print show them, and no keys. */
    getChosenTexts(): string[] {
      return chosenOptions(this.options, this.plainValue).map(({ rawValue }) => rawValue);
    }

    /** Returns what the model holds, which the field may not be able to show. */
    getStored(): unknown {
      return this.fieldValue.stored;
    }

    override getScreenViewData(): unknown {
      return this.getChosenTexts().join(',') || emptyText(this.bundleKey);
    }

    override getPrintData(): object {
      return { [this.fieldLabel ?? '']: this.getChosenTexts().join(',') };
    }
  };
}
