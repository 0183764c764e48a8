import { showErrorWin } from '#core/dialogs/errorWindow';
import { isObject } from '#core/values/kinds';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { actionEnvelope } from '../../common/requests/envelope';
import { decodeTexts } from '../../common/values/decodeTexts';
import { addressFields } from '../addresses/address';
import { updateProfile } from '../addresses/addressRows';
import { ids } from '../ids';
import { type ProfileAnswer, pageCode } from './answers';

interface LoadedProfile extends ProfileAnswer {
  /** The values by field id. */
  formData?: ModelData;
  /** The masked contacts, under names of the server's own. */
  dataVal1?: Record<string, unknown>;
  addressDetails?: unknown[];
}

/** The wizard's form keeps the whole answer of the request that has loaded it. */
export type WizardForm = FormManager & { dataValues?: LoadedProfile };

export const askForProfile = (form: FormManager, params: object): object =>
  Object.assign(
    params,
    actionEnvelope('SELLER_VIEW', pageCode, { commentData: JSON.stringify(form.getModelData()) }),
  );

export const reportMissingProfile = (reason?: string): void =>
  showErrorWin(reason || 'Your profile is not loaded. Check the connection and try again.');

/** The rows hold the parts of an address in hidden items, whose values a form leaves as they are. */
function readAddresses(rows: unknown): void {
  if (!isObject(rows)) return;
  for (const itemId of addressFields) if (rows[itemId]) decodeTexts(rows[itemId]);
}

/** Returns the values for the model. After a failed or refused load there are none. */
export function takeProfile(form: WizardForm, answer?: LoadedProfile): ModelData | undefined {
  if (!isObject(answer?.formData)) {
    // Failed requests have already been reported by the server call.
    if (!(answer instanceof XMLHttpRequest)) reportMissingProfile(answer?.message);
    return undefined;
  }
  form.dataValues = answer;
  updateProfile.addressDetails = [...(answer.addressDetails ?? [])];
  readAddresses(answer.formData[ids.addressRows]);
  return answer.formData;
}
