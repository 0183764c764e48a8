import type { FormManager } from '#forms/manager/formManager';
import { runAlone } from './runAlone';

/** Guards the buttons of a form as `guardTaps` guards those of a screen. */
export const guardButtons = (
  form: FormManager,
  buttonIds: string[],
  flow: () => Promise<unknown>,
): Promise<void> =>
  runAlone([form], (isLocked) => form.setEnabledFields(buttonIds, !isLocked), flow);
