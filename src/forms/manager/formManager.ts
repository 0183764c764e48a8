import { type Listener, Observable } from '#core/events/observable';
import type { FormMode } from '../contract/definition';
import type { FormField } from '../contract/field';
import type { ItemConfig, PreInitConfig, ProcessedForm, PushedForm } from '../contract/itemConfig';
import type { FormWrapper, WrapperPanel } from '../contract/wrapper';
import type { FormModel } from '../model/formModel';
import type { ModelData } from '../model/modelData';
import type { FormScreenView } from '../screenView/formScreenView';

export interface FormConfig {
  formId?: string;
  mode?: FormMode;
  modelData?: ModelData;
  listeners?: Record<string, unknown>;
  scope?: unknown;
  /** The requests for the definition carry these fields. */
  extraParams?: Record<string, unknown>;
  /** Holds whatever the form's listener needs to know. */
  additionalConfig?: Record<string, unknown>;
  ignoreFormPanel?: boolean;
  designerMode?: boolean;
  previewMode?: boolean;
  /** In designer mode this JSON text is the definition. */
  formMetaData?: string | null;
  autoDestroy?: boolean;
}

export interface HandlerEntry {
  event: string;
  fieldName?: string;
  handler: Listener;
  mScope: unknown;
}

type Row = [index?: number, multiFormId?: string];

/** Is one live form. It stands between the business listener, the model and the binding. */
export declare class FormManager extends Observable {
  constructor(config: FormConfig);
  formId?: string;
  mode?: FormMode;
  model: FormModel;
  screenView: FormScreenView;
  register: Record<string, HandlerEntry | undefined>;
  preInitConfig: PreInitConfig | null;
  extraParams?: Record<string, unknown>;
  additionalConfig?: Record<string, unknown>;
  designerMode: boolean;
  previewMode: boolean;
  formMetaData: string | null;
  formPanelRendered: boolean;
  isInitialized: boolean;
  hasEnded: boolean;
  wrapper: FormWrapper;
  wrapperPanel: WrapperPanel;
  /** Holds the tree of item configurations, with the forms that were pushed. */
  formData?: ItemConfig;
  formTitle?: string;
  formDesc?: string;
  formLogo?: string;
  isEmail?: string;
  SEND_TO?: string;

  registerHandler(event: string, itemId: string, handler: Listener, scope?: unknown): void;
  registerHandler(event: string, handler: Listener, unused?: unknown, scope?: unknown): void;
  handlerEvent(event: string, itemId: string, ...values: unknown[]): unknown;
  /** Runs the handler that is registered for the form itself, with the manager and these values. */
  runFormHandler(event: string, ...values: unknown[]): unknown;
  initializeFormPanel(form: ProcessedForm): void;
  /** Takes the steps that follow a render. Every wrapper calls it once it has attached the panel. */
  finishRender(): void;
  pushForm(form: PushedForm): void;
  getFormView(): WrapperPanel;
  getModelData(): ModelData;

  findField(itemId: string, ...row: Row): FormField | null;
  setVisibleFields(itemIds: string[], isShown: boolean, ...row: Row): void;
  setEnabledFields(itemIds: string[], isEnabled: boolean, ...row: Row): void;
  setReadOnlyFields(itemIds: string[], isReadOnly: boolean, ...row: Row): void;
  clearValues(itemIds: string[], resets?: boolean, ...row: Row): void;
  markInvalid(itemId: string, message: string, ...row: Row): void;
  clearInvalid(itemId: string, ...row: Row): void;
  focus(itemId: string, ...row: Row): void;
  updateComboRawStore(itemId: string, keys: unknown[], values: unknown[], ...row: Row): void;
  setMinValue(itemId: string, value: unknown, ...row: Row): void;
  setMaxValue(itemId: string, value: unknown, ...row: Row): void;
  setActiveTab(tabPanelId: string | null, formId: string, ...row: Row): void;
  getNumberOfSubForms(multiFormId: string): number | undefined;

  isFormValid(record?: object): unknown;
  isUploadPanelValid(): boolean;
  uploadFile(state: string, callback: (answer: unknown) => void, failure?: () => void): void;
  exportForForms(type: string, title?: string): void;
  getCurrentFormAdditionalData(): unknown[];
}
