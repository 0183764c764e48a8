import { needs } from '#core/needs';
import { ajax } from '#core/server/ajax';
import { isEmpty, isObject } from '#core/values/kinds';
import { VFEC } from '../formEvents';
import type { ModelData } from '../model/modelData';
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
function valuesOf(form: LoadedForm, answer: unknown, NetworkState: string): ModelData | undefined {
  const values = form.runFormHandler(VFEC.POST_MODEL_LOAD, answer, { NetworkState });
  if (!isObject(values) || isEmpty(values)) return undefined;
  readTexts(values, form.formData?.children);
  return values;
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
  const awaited = form.model.awaitData();
  const take = form.whileAlive((answer: unknown, networkState: string) =>
    form.model.takeAwaited(awaited, valuesOf(form, answer, networkState)),
  );
  const end = form.whileAlive(() => {
    form.model.takeAwaited(awaited);
    finish();
  });
  if (needs.networkState !== 'ACTIVE') {
    take(undefined, 'INACTIVE');
    end();
    return;
  }
  ajax({
    params: { ...params, ...(isObject(wanted) && wanted) },
    success: (answer) => take(answer, 'ACTIVE'),
    failure: form.whileAlive((request) => {
      form.runFormHandler(VFEC.POST_MODEL_LOAD, request, { NetworkState: 'ACTIVE' });
    }),
    complete: end,
  });
}
