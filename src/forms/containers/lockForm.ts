import type { FormManager } from '../manager/formManager';
import { lockFields } from '../submission/lockPart';
import type { StandingForm } from '../submission/standingForms';
import { holdButtons } from './heldButtons';
import { stateOfForm } from './openContainers';

/** Locks the fields and buttons of a form until the returned function is called. */
export function lockForm(form: StandingForm): () => void {
  const releaseFields = lockFields(form);
  const releaseButtons = holdButtons(stateOfForm(form as FormManager)?.container);
  return () => {
    releaseButtons();
    releaseFields();
  };
}
