import { VFLR } from '#core/registries/handlerRegistries';
import { isEmpty } from '#core/values/kinds';
import type { FormMode } from '../contract/definition';
import { VFEC } from '../formEvents';
import { FormManager } from '../manager/formManager';
import type { ModelData } from '../model/modelData';
import { containerConstants } from './containerConstants';

/** The listener class of a form may have these, to define how the form opens in a container. */
interface OpeningListener {
  getFormModes?(): FormMode | '' | null | undefined;
  getFormModelData?(data: ModelData): ModelData;
}

export function getFormObj(formId: string, given?: ModelData | null): FormManager {
  const Listener = VFLR.getListener(formId);
  const listener: OpeningListener = Listener ? new Listener({}) : {};
  const mode = listener.getFormModes?.();
  const data = given ?? {};
  const modelData = listener.getFormModelData ? listener.getFormModelData(data) : data;
  return new FormManager(isEmpty(mode) ? { formId, modelData } : { formId, mode, modelData });
}

/** Returns the transaction header form. It has the same data, and the given form at its end. */
export function getTxnHdrForm(form: FormManager): FormManager {
  const { formId = '', mode, extraParams, additionalConfig } = form;
  const header = new FormManager({
    formId: containerConstants.TXN_HEADER_FORM,
    modelData: form.getModelData(),
    extraParams,
    additionalConfig,
  });
  header.pushForm({ formId, mode, direction: containerConstants.DIR_BOTTOM });
  // The given form still loads data, and its caller still changes it, but the user sees the header
  // form.
  for (const event of [VFEC.APP_CHANGE, VFEC.MODEL_DATA_CHANGE]) {
    const passOn = (...values: unknown[]) => header.model.raiseEvent(event, ...values);
    form.model.on(event, header.whileAlive(passOn));
  }
  return header;
}
