import { LOGGER } from '#core/log/logger';
import type { FormManager } from '#forms/manager/formManager';

/** Holds the forms whose buttons have started something that is under way. */
const busy = new WeakSet<FormManager>();

/** Does for the buttons of a form what `guardTaps` does for those of a screen. */
export async function guardButtons(
  form: FormManager,
  buttonIds: string[],
  flow: () => Promise<unknown>,
): Promise<void> {
  if (busy.has(form)) return;
  busy.add(form);
  form.setEnabledFields(buttonIds, false);
  try {
    await flow();
  } catch (error) {
    LOGGER.error(error);
  } finally {
    busy.delete(form);
    form.setEnabledFields(buttonIds, true);
  }
}
