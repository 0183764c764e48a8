import { needs } from '#core/needs';
import { ajax } from '#core/server/ajax';
import { isEmpty, isObject } from '#core/values/kinds';
import { VFEC } from '../formEvents';
import { readTexts } from '../values/texts/loadedTexts';
import type { FormManager } from './formManager';

type LoadedForm = Pick<
  FormManager,
  | 'formId'
  | 'formData'
  | 'loadsModel'
  | 'model'
  | 'hasFormHandler'
  | 'runFormHandler'
  | 'hasEnded'
  | 'whileAlive'
>;

/**
 * The result of the form's POST_MODEL_LOAD handler becomes the model's data, and not the answer
 * itself.
 */
function takeAnswer(form: LoadedForm, answer: unknown, NetworkState: string): void {
  const values = form.runFormHandler(VFEC.POST_MODEL_LOAD, answer, { NetworkState });
  if (!isObject(values) || isEmpty(values)) return;
  readTexts(values, form.formData?.children);
  form.model.applyModelData(values, true);
}

/**
 * Loads the form's data if its PRE_MODEL_LOAD handler requests that. The continuation runs once
 * this has been decided, and again at the end of a load.
 */
export function loadModel(form: LoadedForm, continuation?: () => void): void {
  const finish = form.whileAlive(() => {
    form.model.serializeModelState();
    continuation?.();
  });
  if (form.loadsModel === false || !form.hasFormHandler(VFEC.PRE_MODEL_LOAD)) {
    finish();
    return;
  }
  const params = { FORM_ID: form.formId, forceCallbacks: true };
  const wanted = form.runFormHandler(VFEC.PRE_MODEL_LOAD, params);
  continuation?.();
  if (!wanted || form.hasEnded) return;
  if (needs.networkState !== 'ACTIVE') {
    takeAnswer(form, undefined, 'INACTIVE');
    finish();
    return;
  }
  ajax({
    params: { ...params, ...(isObject(wanted) && wanted) },
    success: form.whileAlive((answer) => takeAnswer(form, answer, 'ACTIVE')),
    failure: form.whileAlive((request) => {
      form.runFormHandler(VFEC.POST_MODEL_LOAD, request, { NetworkState: 'ACTIVE' });
    }),
    complete: finish,
  });
}
