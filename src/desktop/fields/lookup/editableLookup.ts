import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { decodeIfText } from '#core/values/texts';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import { judgeText } from '#forms/checks/textChecks';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import type { Chosen } from '../../lookups/lookup';
import { LookupField } from '../../lookups/lookupField';
import { registerType } from '../../toolkit/base/component';
import { formField } from '../base/formField';

/** Finds a record by a typed text. The form's own code fills its fields from that; this one keeps the text. */
export class EditableLookup extends formField(LookupField) {
  override settingsOf(item: ItemConfig) {
    const { widgetId, dsKeyColumnId, columnType, editableInd } = item;
    return {
      ...super.settingsOf(item),
      editable: editableInd === 'Y',
      hideTrigger: isEmpty(widgetId),
      filterColId: dsKeyColumnId,
      filterColType: columnType,
    };
  }

  override get storesOnLeaving(): boolean {
    return true;
  }

  /** A text that nobody has touched stays as it came, as in the fields that only take a text. */
  override get plainValue(): unknown {
    return this.value ?? '';
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgeText(value, rules);
  }

  /** The user sees at once that code has emptied a field that needs a value. */
  override noteCodeValue(): void {
    super.noteCodeValue();
    if (isEmpty(this.getValue())) this.validate();
  }

  /** Serves a handler that takes a value of the chosen record for this field, too. */
  syncModelDataonLookupSelect(value: unknown): void {
    this.setValue(decodeIfText(value), true);
  }

  protected override askForFields(): unknown {
    return this.raiseFormEvent(VFEC.BEFORE_LOAD);
  }

  protected override take(chosen: Chosen, buttonId?: string): void {
    this.raiseFormEvent(VFEC.AFTER_SELECT, chosen, buttonId);
    if (buttonId === undefined) this.raiseFormEvent(VFEC.CLEAR_LOOKUP);
  }
}

registerType('wux-editablelookup', EditableLookup);
publish('varnel.formElement.EditableLookUp', EditableLookup);
