import { vq } from '#core/root';
import { ajax } from '#core/server/ajax';
import { tellLostAnswer } from '#core/server/lostAnswer';
import { outcomeOfRecord } from '#core/server/outcome';
import { VFEC } from '#forms/formEvents';
import { takeVersion } from '#forms/submission/takeVersion';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { actionEnvelope } from '../../common/requests/envelope';
import { submittedAddresses } from '../addresses/addressRows';
import { ids } from '../ids';
import { type ProfileAnswer, pageCode, showRefusal, showSuccess } from './answers';
import { reportMissingProfile, type WizardForm } from './loadedProfile';

/** Users without the summary stay in the wizard. */
function openSummary(): void {
  const workspaceId = ids.summaryWorkspace;
  if (workspaceMetadata.getWorkSpaceById(workspaceId)) vq.launch?.({ workspaceId });
}

/** A user who has gone on to another screen stays there. */
function report(form: WizardForm, answer: ProfileAnswer): void {
  const outcome = outcomeOfRecord(answer);
  if (outcome === 'unknown') tellLostAnswer();
  else if (outcome === 'refused') showRefusal(answer.message);
  else {
    takeVersion(form, answer);
    form.model.setDataChanged(false);
    showSuccess('Profile Updated Successfully.', form.whileAlive(openSummary));
  }
}

/** Makes the wizard's "Submit" button send the whole profile, with one request at a time. */
export function registerSubmit(form: WizardForm): void {
  let isSending = false;
  form.registerHandler(VFEC.WIZARD_SUBMIT, ids.steps, () => {
    // Without a loaded profile, the empty fields of the other steps would overwrite the stored one.
    if (!form.dataValues) return reportMissingProfile();
    if (isSending || !form.isFormValid()) return;
    form.model.updateField(ids.addressForm, submittedAddresses(form));
    isSending = true;
    ajax({
      params: actionEnvelope('SELLER_UPDATE', pageCode, {
        JSON_DATA: JSON.stringify({ commentData: form.getModelData() }),
        JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
      }),
      isChange: true,
      success: (answer) => report(form, answer as ProfileAnswer),
      complete() {
        isSending = false;
      },
    });
  });
}
