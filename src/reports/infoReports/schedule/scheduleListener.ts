import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import type { PreInitConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { dayFields, frequencies, frequencyOf, valuesOf } from './frequencies';

export const scheduleFormId = 'INFO_RPT_SCHEDULE_FORM';

/** Shows these values, and enables only the day field of the frequency that they choose. */
export function showSchedule(form: FormManager, values: ModelData): void {
  for (const [itemId, value] of Object.entries(values)) form.model.setValue(itemId, value);
  const { dayField } = frequencyOf(values);
  for (const itemId of dayFields) {
    form.setEnabledFields([itemId], itemId === dayField);
    form.clearInvalid(itemId);
  }
}

/** Makes sure that only one of the three frequencies is chosen. */
export class ScheduleListener {
  readonly fm: FormManager;

  constructor({ fm }: { fm: FormManager }) {
    this.fm = fm;
  }

  registerHandlers(): void {
    const { fm } = this;
    fm.registerHandler(VFEC.PRE_INITIALIZE, () => this.overrides());
    for (const frequency of frequencies) {
      fm.registerHandler(VFEC.CHANGE, frequency.field, (_form, _event, _id, value) => {
        if (value === frequency.code) showSchedule(fm, valuesOf(frequency));
      });
    }
  }

  private overrides(): PreInitConfig {
    const { dayField } = frequencyOf(this.fm.getModelData());
    const unused = dayFields.filter((itemId) => itemId !== dayField);
    return Object.fromEntries(
      unused.map((id) => [id, { itemType: 'RADIO_GROUP', disabled: true }]),
    );
  }
}

VFLR.registerListener(scheduleFormId, ScheduleListener);
publish(`vq.form.listeners.${scheduleFormId}`, ScheduleListener);
