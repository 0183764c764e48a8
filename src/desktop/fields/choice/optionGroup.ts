import { isEmpty } from '#core/values/kinds';
import { type CheckRules, checkMessage, type Verdict } from '#forms/checks/judge';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { judgeChoice } from '#forms/values/options/judgeChoice';
import {
  chosenOptions,
  type Option,
  optionsOf,
  splitEntries,
} from '#forms/values/options/optionList';
import type { ClassOf } from '../../forms/items/formItem';
import { numberOf } from '../../forms/items/itemSettings';
import type { CheckBoxSettings } from '../../toolkit/fields/checkBox';
import type { CheckGroup } from '../../toolkit/fields/checkGroup';
import { formField } from '../base/formField';

/** Makes a group of boxes one for a form. Its boxes are the item's own options, which nobody replaces. */
export function optionGroup<Base extends ClassOf<CheckGroup>>(Base: Base) {
  return class OptionGroup extends formField(Base) {
    declare options: readonly Option[];

    override settingsOf(item: ItemConfig) {
      const { rawKeys, rawValues, bundleKey, totalColumns, cls = '', itemId } = item;
      const options = optionsOf({ rawKeys, rawValues, bundleKey });
      const items = options.map(
        ({ rawKey, rawValue }): CheckBoxSettings => ({ boxLabel: rawValue, inputValue: rawKey }),
      );
      return {
        ...super.settingsOf(item),
        options,
        items,
        columns: numberOf(totalColumns) ?? 1,
        cls: `${cls} ${itemId}`,
      };
    }

    override initComponent(): void {
      super.initComponent();
      // The user may choose again what the model still holds, after code has shown something else.
      this.on('change', () => this.syncModelData(true));
    }

    override afterRender(): void {
      super.afterRender();
      if (!this.marksUnknown || isEmpty(this.initialValue) || this.getChecked().length) return;
      this.markInvalid(checkMessage('ERR_VALID_SELECT'));
      // The next check may take the mark away.
      this.mark.isOwn = true;
    }

    /** Says whether a stored value for which there is no box marks the group at the start. */
    get marksUnknown(): boolean {
      return true;
    }

    override judgeValue(value: unknown, rules: CheckRules): Verdict {
      return judgeChoice(value, this.options, rules);
    }

    override getChosenTexts(): string[] {
      return this.getChecked().map(({ boxLabel = '' }) => boxLabel);
    }

    /** A text may hold several keys, unless it is one itself. */
    protected override keysIn(value: unknown): string[] {
      const { options, holdsList } = this;
      const chosen = chosenOptions(options, splitEntries(options, value));
      return chosen.slice(0, holdsList ? undefined : 1).map(({ rawKey }) => rawKey);
    }
  };
}
