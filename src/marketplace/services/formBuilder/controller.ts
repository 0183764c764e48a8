import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { ns } from '#core/values/namespace';
import type { ItemDefinition } from '#forms/contract/definition';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { $ } from '#kit/document/jquery';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { type FormRecord, formMetadataModel as model } from './formMetadataModel';

/** On the desktop the view of a form is a component, which draws itself. */
type FormView = HTMLElement | { render(parent: HTMLElement): void };

const newFormId = (): string =>
  `FORM_${Date.now().toString(36)}${Date.now().toString(18)}`.toUpperCase();

/** Builds a form item by item, in place of a definition from the server. */
export class DynamicFormController {
  /** The live form that was made last. */
  fm?: FormManager;

  constructor() {
    WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER']), () => {});
  }

  /** Starts the definition of a new form, and drops the earlier one. */
  initializeFM(config: Partial<FormRecord>): void {
    const formId = this.formIdFor(config);
    model.initializeFormMetadataModel({ ...model.getDefaultParentForm(), ...config, formId });
  }

  addItem(itemType: string, item: ItemDefinition = {}, parentId = this.formIdFor()): void {
    item.formId ||= this.formIdFor();
    const defaults = model.getDefaultItemConfig(itemType === 'FORM' ? 'FORM_METADATA' : itemType);
    model.addItemToParent({ ...defaults, ...item }, parentId);
  }

  /** Makes a live form from the items added so far. The modules of forms must have loaded. */
  getFM(modelData?: ModelData): FormManager {
    const Manager = vq.form?.FormManager;
    if (!Manager) throw new Error('A form was asked for before the modules of forms had loaded.');
    this.fm = new Manager({
      formId: this.formIdFor(),
      designerMode: true,
      formMetaData: { ...model.getFormMetadataModel() },
      ...(!isEmpty(modelData) && { modelData }),
    });
    return this.fm;
  }

  /** Shows a live form in an element. In the record the element replaces its selector. */
  drawFM(config: { containerId: string | Element | JQuery }): void {
    const container = $(config.containerId as string);
    config.containerId = container;
    const view = this.getFM().getFormView() as FormView;
    const [element] = container;
    if (view instanceof HTMLElement) container.append(view);
    else if (element) view.render(element);
  }

  private formIdFor({ formId }: Partial<FormRecord> = {}): string {
    return formId || model.getFormMetadataModel()?.formId || newFormId();
  }
}

publish('vq.dfm.controller', DynamicFormController);
// Server scripts add the parts of their own designer here.
ns('vq.dfm.formDesigner');
