import { isTabPanel } from '#forms/checks/formWalk';
import type { PreInitConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import { inRow } from '#forms/rows/fieldAddress';
import { FormListener, registerFormListener } from '../../common/forms/formListener';
import { ownText } from '../../common/values/ownText';
import { missingAddress, showAllAddresses } from '../addresses/addressRows';
import { editAddress, removeAddress } from '../addresses/addressWindow';
import { ids, sections } from '../ids';
import { registerChecks } from './checks';
import { askForProfile, takeProfile, type WizardForm } from './loadedProfile';
import { validateOrgDetails } from './maskedContacts';
import { registerRegistrations, showRegistrations } from './registrations';
import { registerSubmit } from './submit';

/** Opens the step that the page's URL names, or else the first one. The empty row asks for an address. */
function prepareItems({ extraParams }: WizardForm): PreInitConfig {
  const step = sections.findIndex((_, index) => String(index) === String(extraParams?.tabId));
  return {
    [ids.steps]: { defaultActiveTab: Math.max(step, 0) },
    [ids.addressLine]: { mode: 'view', emptyValue: ownText(missingAddress) },
  };
}

/** The submit only checks the open step, so the seller can leave a step only if it is valid. */
function mayChangeStep(form: WizardForm, newStepId: string, oldStepId: string): boolean {
  const steps = form.findField(ids.steps);
  const order = isTabPanel(steps) ? steps.childItems.map((step) => step.itemId || step.formId) : [];
  return order.indexOf(newStepId) < order.indexOf(oldStepId) || form.isFormValid();
}

/** The business code of the wizard in which a seller updates the profile. */
export class WizardListener extends FormListener<WizardForm> {
  registerHandlers(): void {
    const { fm } = this;
    fm.registerHandler(VFEC.PRE_INITIALIZE, prepareItems);
    fm.registerHandler(VFEC.PRE_MODEL_LOAD, askForProfile);
    fm.registerHandler(VFEC.POST_MODEL_LOAD, takeProfile);
    fm.registerHandler(VFEC.BEFORE_STEP_CHANGE, ids.steps, mayChangeStep);
    fm.registerHandler(VFEC.CLICK, ids.editAddress, inRow(editAddress));
    fm.registerHandler(VFEC.CLICK, ids.deleteAddress, inRow(removeAddress));
    registerRegistrations(fm);
    registerChecks(fm);
    registerSubmit(fm);

    const prepareStep = () => this.afterStepChange();
    fm.registerHandler(VFEC.POST_FORM_RENDERER, prepareStep);
    fm.registerHandler(VFEC.AFTER_STEP_CHANGE, ids.steps, prepareStep);
    fm.model.on(VFEC.MODEL_DATA_CHANGE, prepareStep);
  }

  /** Each step is drawn anew when it opens, so the rules for its values have to be applied again. */
  afterStepChange(): void {
    const { fm } = this;
    if (!fm.formPanelRendered) return;
    validateOrgDetails(fm);
    showRegistrations(fm);
    showAllAddresses(fm);
  }
}

registerFormListener(ids.wizardForm, WizardListener, 'vq.form.listeners.sellerUpdateForm');
