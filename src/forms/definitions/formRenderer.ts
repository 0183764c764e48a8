import { Observable } from '#core/events/observable';
import { publish } from '#core/registries/publish';
import { clone } from '#core/values/copy';
import { decode } from '#core/values/encoding';
import { isEmpty, isObject } from '#core/values/kinds';
import type { FormDefinition } from '../contract/definition';
import type { ProcessedForm, PushedForm } from '../contract/itemConfig';
import { formConstants } from '../formConstants';
import type { FormManager } from '../manager/formManager';
import { FormCreator } from './formCreator';
import { type Definitions, loadWholeForm } from './wholeForm';

type Callback = (this: FormManager, form: ProcessedForm) => void;

/**
 * The designer provides the whole definition as text or as a record, and the option lists
 * separately.
 */
function designedDefinition({ formMetaData, additionalConfig }: FormManager) {
  const definition: FormDefinition | null = isObject(formMetaData)
    ? clone(formMetaData)
    : decode(formMetaData || 'null');
  if (!definition) return undefined;
  definition.additionalData = Object.assign({ ...definition.additionalData }, additionalConfig);
  return definition;
}

/**
 * Loads a form's definition, has the creator resolve it, and passes the result to the manager. If
 * the definition is already loaded, the callback runs before the constructor returns.
 */
export class FormRenderer extends Observable {
  private order?: {
    manager: FormManager;
    callback: Callback;
    formId: string;
    formConfig?: PushedForm;
  };

  constructor(
    manager: FormManager,
    callback: Callback,
    formConfig?: PushedForm,
    fail?: () => void,
  ) {
    super();
    const formId = formConfig?.formId || manager.formId || '';
    this.order = { manager, callback, formId, formConfig };
    if (manager.designerMode && manager.mode !== formConstants.EDIT_MODE) {
      this.registryCallback(designedDefinition(manager));
    } else loadWholeForm(formId, manager, (...loaded) => this.registryCallback(...loaded), fail);
  }

  /** The definition may still come, but is not used any more. */
  cancel(): void {
    this.order = undefined;
  }

  registryCallback(definition?: FormDefinition, definitions?: Definitions): void {
    const { order } = this;
    this.order = undefined;
    if (!order || isEmpty(definition)) return;
    const { manager, callback, formId, formConfig } = order;
    const { model, screenView, preInitConfig, designerMode = false } = manager;
    const creator = new FormCreator({
      mode: (formConfig ?? manager).mode,
      model,
      screenView,
      metadata: definition,
      definitions,
      manager,
      preInitConfig,
      formId,
      parentId: formId === manager.formId ? undefined : manager.formId,
      designerMode,
    });
    const { formTitle, formDesc, bundleKey, formLogo } = definition;
    callback.call(manager, {
      formTitle,
      formDesc,
      bundleKey,
      formLogo,
      layoutConf: creator.getLayoutConfig(),
      formData: creator.getForm(),
      ...(formConfig && { formConfig }),
    });
  }
}

publish('vq.form.FormRenderer', FormRenderer);
