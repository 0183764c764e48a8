import { isObject } from '#core/values/kinds';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { actionEnvelope } from '../../common/requests/envelope';
import { updateProfile } from '../addresses/addressRows';
import { pageCode } from './answers';

interface LoadedProfile {
  /** Holds the values by field id. */
  formData?: ModelData;
  /** Holds the masked contacts under names of the server's own. */
  dataVal1?: Record<string, unknown>;
  addressDetails?: unknown[];
}

/** The wizard's manager keeps the whole answer to its load. */
export type WizardForm = FormManager & { dataValues?: LoadedProfile };

export const askForProfile = (form: FormManager, params: object): object =>
  Object.assign(
    params,
    actionEnvelope('SELLER_VIEW', pageCode, { commentData: JSON.stringify(form.getModelData()) }),
  );

/** Returns the values for the model. A load that has failed brings none. */
export function takeProfile(form: WizardForm, answer?: LoadedProfile): ModelData | undefined {
  if (!isObject(answer?.formData)) return undefined;
  form.dataValues = answer;
  updateProfile.addressDetails = [...(answer.addressDetails ?? [])];
  return answer.formData;
}
