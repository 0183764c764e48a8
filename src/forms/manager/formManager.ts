import { type Listener, Observable } from '#core/events/observable';
import { leaving } from '#core/leaving/leaving';
import { runSafely } from '#core/log/runSafely';
import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { warnOfGap } from '#core/registries/registry';
import { applyIf } from '#core/values/copy';
import { isEmpty, isFunction, isObject, isString } from '#core/values/kinds';
import {
  type FieldsRequest,
  isFieldsValid,
  isFieldValid,
  isFormFieldsValid,
  isFormValid,
  showFirstFault,
  type ValidationRecord,
} from '../checks/formValidity';
import type { FormMode } from '../contract/definition';
import type { FormField } from '../contract/field';
import type { ItemConfig, PreInitConfig, ProcessedForm, PushedForm } from '../contract/itemConfig';
import type { TabPanel } from '../contract/panels';
import type { FormWrapper, WrapperPanel } from '../contract/wrapper';
import { VFR } from '../definitions/definitionRegistry';
import { type Attachment, downloadAttachment } from '../export/attachments';
import { exportForm } from '../export/exportForm';
import type { MailEnd } from '../exportServlet';
import { VFEC } from '../formEvents';
import { FormModel } from '../model/formModel';
import type { ModelData } from '../model/modelData';
import { FormScreenView } from '../screenView/formScreenView';
import { type CurrentOptions, getCurrentFormAdditionalData } from '../submission/currentOptions';
import { standOnScreen } from '../submission/standingForms';
import { type Submission, submitForm } from '../submission/submitForm';
import { type AwaitedTab, dropAwaitedTab } from '../tabs/tabList';
import { isTabFormValid, type TabAddress, validateFormPanelTabs } from '../tabs/tabValidity';
import {
  hasWaitingFiles,
  isUploadPanelValid,
  keepMandatoryFiles,
  lockForUpload,
  resetUploadPanel,
  type UploadResult,
  type UploadSettings,
  uploadFile,
} from '../uploads/uploadPanels';
import { fillFromPicked } from '../values/texts/pickedTexts';
import { replay, type WaitingCall } from './callQueue';
import { createWrapper } from './createWrapper';
import { findField } from './findField';
import type { FormConfig, KeptSettings } from './formConfig';
import { FormRendering } from './formRendering';
import { HandlerRegister } from './handlerRegister';
import { noteForm } from './itemValues';
import type { Row } from './liveForm';
import { loadModel, type ModelLoad } from './modelLoading';
import { ModelToScreen } from './modelToScreen';
import { fieldOperations } from './operations/fieldOperations';
import { formOperations } from './operations/formOperations';
import { noteListener } from './scriptListeners';
import type { FormListener } from './subFormListeners';

export type { FormConfig } from './formConfig';
export type { HandlerEntry } from './handlerRegister';

/**
 * The widths of label and field in grid columns. The keys are "COL_" and a form's number of
 * columns.
 */
type LabelProportions = Record<string, [label: number | string, field: number | string]>;

const operations = { ...fieldOperations, ...formOperations };
type Operations = typeof operations;

export interface FormManager extends Operations, KeptSettings {}

/**
 * One live form. It connects the business listener, the model and the binding. After it has been
 * destroyed, its model is empty and its operations do nothing.
 */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the operations below.
export class FormManager extends Observable {
  formId?: string;
  mode?: FormMode;
  declare designerMode: boolean;
  declare previewMode: boolean;
  declare lazzyFormPanel: boolean;
  loadsModel?: boolean;
  readsTexts?: boolean;
  extraParams?: Record<string, unknown>;
  additionalConfig?: Record<string, unknown>;
  contextContainer?: TabPanel;
  labelFieldPropostion?: LabelProportions;
  listenerScope?: FormListener;
  /** The tree of item configurations, including the forms that were added. */
  formData?: ItemConfig;
  formTitle?: string;
  formDesc?: string;
  formLogo?: string;
  isEmail?: string;
  SEND_TO?: string;

  declare readonly model: FormModel;
  declare readonly screenView: FormScreenView;
  declare readonly wrapper: FormWrapper;
  declare readonly wrapperPanel: WrapperPanel;
  readonly func_queue: WaitingCall[] = [];
  /** The ids of the fields that code has changed, beside their values. */
  readonly changedFields = new Set<string>();
  /** The forms that are being added as tabs. */
  readonly awaitedTabs = new Set<AwaitedTab>();
  /** The tabs that code has added. The tree of the form's items does not have them. */
  readonly addedTabs = new Set<ItemConfig>();
  declare formMetaData: FormConfig['formMetaData'];
  declare autoDestroy: boolean;
  preInitConfig: PreInitConfig | null = null;
  formPanelRendered = false;
  isInitialized = false;
  /** True until all handlers and listeners have been notified that the form is drawn. */
  isOpening = true;
  /** For a manager that outlives its wrapper, this becomes true before `hasEnded`. */
  hasWrapperEnded = false;
  /** True while a handler follows an entry of the user, who may be on the way to the next field. */
  isHandlingChange = false;

  /**
   * True if the upload of the form's files is itself the change, since nothing is sent after it. The form is then locked
   * until the answer, and its ANSWER_LOST handler runs if none comes.
   */
  uploadIsChange = false;

  private readonly handlers = new HandlerRegister();
  private readonly rendering: FormRendering = new FormRendering(this);
  declare private readonly screen: ModelToScreen;
  private modelLoad?: ModelLoad;

  constructor(config: FormConfig = {}) {
    super();
    const { formId, mode, modelData, listeners, scope, ...settings } = config;
    for (const [event, listener] of Object.entries(listeners ?? {})) {
      if (isFunction(listener)) this.on(event, listener as Listener, scope);
    }
    this.formMetaData = config.formMetaData ?? null;
    this.autoDestroy = config.autoDestroy !== false;
    this.model = new FormModel({
      preData: modelData,
      scope: this,
      listeners: {
        [VFEC.CHANGE]: this.handlerEvent,
        [VFEC.APP_CHANGE]: this.updateField,
        [VFEC.MODEL_DATA_CHANGE]: this.updateForm,
      },
    });
    this.screen = new ModelToScreen(this);
    applyIf(this, settings);
    this.raiseEvent(VFEC.FORM_BEFORE_INITIALIZE, this);

    this.screenView = new FormScreenView(formId);
    this.formId = formId;
    this.mode = mode;
    this.lazzyFormPanel = config.ignoreFormPanel ?? false;
    this.designerMode = config.designerMode ?? false;
    this.previewMode = config.previewMode ?? false;
    this.wrapper = createWrapper(this, () => this.followWrapper());
    this.wrapperPanel = this.wrapper.getItem(0);
    this.releaseAtEnd();
    standOnScreen(this, config.isFilter);
    if (isEmpty(formId)) return;
    this.startListener(formId);
    this.rendering.start();
  }

  /** Bindings read the handlers of the events that they run themselves. */
  get register() {
    return this.handlers.entries;
  }

  /** Without an item id, the handler is for the whole form. */
  registerHandler(event: string, itemId: string, handler: Listener, scope?: unknown): void;
  registerHandler(event: string, handler: Listener, unused?: unknown, scope?: unknown): void;
  registerHandler(event: string, target: string | Listener, third?: unknown, scope?: unknown) {
    const [fieldName, handler] = isString(target) ? [target, third] : [this.formId, target];
    warnOfGap([event, fieldName, handler]);
    if (this.hasEnded || !isFunction(handler)) return;
    const mScope = scope ?? this.listenerScope;
    this.handlers.add({ event, fieldName, handler: handler as Listener, mScope });
  }

  /** A handler that throws gives no answer, so it costs the user neither an entry nor the way on. */
  handlerEvent(event: string, itemId: string, ...values: unknown[]): unknown {
    noteForm(this);
    const given = [this, event, itemId, ...values];
    const run = () => {
      const isWithinChange = this.isHandlingChange;
      this.isHandlingChange ||= event === VFEC.CHANGE;
      const answer = runSafely(() => this.handlers.run(event, itemId, given));
      this.isHandlingChange = isWithinChange;
      return answer;
    };
    return event === VFEC.AFTER_SELECT ? fillFromPicked(this, values[0], run) : run();
  }

  hasFormHandler(event: string): boolean {
    return this.handlers.has(event, this.formId);
  }

  /** Runs the handler for the form itself, with the manager and these values. Its exceptions reach the caller. */
  runFormHandler(event: string, ...values: unknown[]): unknown {
    return this.handlers.run(event, this.formId, [this, ...values]);
  }

  rowClickHandler(itemId: string, rowIndex: unknown, record: unknown): void {
    this.handlerEvent(VFEC.WIDGET_ROW_CLICK, itemId, rowIndex, record);
  }

  cellClickHandler(itemId: string, columnId: string, value: unknown, record: unknown): void {
    this.handlerEvent(VFEC.WIDGET_CELL_CLICK, itemId, columnId, value, record);
  }

  selectWidgetRowData(rows: unknown[], itemId: string): void {
    this.handlerEvent('wuxwidgetselected', itemId, rows);
  }

  initializeFormPanel(form: ProcessedForm): void {
    this.rendering.buildPanel(form);
  }

  /**
   * Runs the steps after the form has been drawn. Every wrapper calls this once it has attached the
   * panel.
   */
  finishRender(): void {
    this.rendering.finish();
  }

  initiateModel(continuation?: () => void): void {
    this.modelLoad = loadModel(this, continuation);
  }

  /**
   * True until the form's data has come, and also if it could not be loaded. If the form were sent then, its empty fields
   * would replace what the server has stored, so it isn't valid. This is no lock: a form without rows can be filled by now.
   */
  get lacksData(): boolean {
    return this.modelLoad?.isOpen === true;
  }

  /** Call this when another part of the form has been drawn, whose rows may have to wait for their data. */
  lockAwaitedRows(): void {
    this.modelLoad?.lockRows();
  }

  /**
   * A draft may hold invalid values. But an entry that a field has refused is in no draft, so the user is led to it before
   * it is lost. If the form lacks its data, they are led to the notice that says so.
   */
  maySaveDraft(): boolean {
    return !(this.lacksData || this.model.entries.isRefusing) || this.isFormValid();
  }

  add_to_queue(fn: Listener, scope?: unknown, args: unknown[] = []): void {
    if (!this.hasWrapperEnded) this.func_queue.push({ fn, scope, args });
  }

  execute_queue(): void {
    replay(this.func_queue, this);
  }

  raisePostFormRender(): void {
    this.rendering.announce();
  }

  /**
   * Runs what has waited for fields, and the conditions for the stored values. A binding calls this
   * when it has drawn a tab.
   */
  applyConditions(): void {
    if (this.formPanelRendered) this.execute_queue();
    this.rendering.applyConditions();
  }

  /** Evaluates the conditions for the model's values of a new row. */
  applyRowConditions(index: number, multiFormId: string): void {
    this.rendering.applyRowConditions(index, multiFormId);
  }

  /** Adds a form at the top or, by default, at the bottom of this one. */
  pushForm(form: PushedForm): void {
    this.rendering.pushForm(form);
  }

  /** True while an added form has not been drawn yet. */
  get awaitsForm(): boolean {
    return this.rendering.awaitedForms.size > 0;
  }

  /** Forgets an added form that is not drawn yet. Returns false if there is none with this id. */
  dropAwaitedForm(formId: string): boolean {
    return dropAwaitedTab(this, formId) || this.rendering.dropForm(formId);
  }

  pushFormFromQueue(): void {
    this.rendering.pushWaitingForms();
  }

  updateField(_event: string, itemId: string, value: unknown, ...row: Row): void {
    this.screen.updateField(itemId, value, row);
  }

  updateForm(_event: string, data: unknown): void {
    this.screen.updateForm(data);
  }

  getFormView(): WrapperPanel {
    return this.wrapperPanel;
  }

  /** Returns the model's own data, not a copy. */
  getModelData(): ModelData {
    return this.model.getModelData();
  }

  findField(itemId: string, ...row: Row): FormField | null {
    return findField(this, itemId, ...row);
  }

  isFormValid(record?: ValidationRecord | null): boolean {
    return isFormValid(this, record);
  }

  isFieldsValid(request: FieldsRequest): Record<string, boolean> {
    return isFieldsValid(this, request);
  }

  isFieldValid(itemIds: string | string[], ...row: Row): (boolean | undefined)[] {
    return isFieldValid(this, itemIds, ...row);
  }

  isFormFieldsValid(part: { children?: { itemId?: string }[] }): boolean {
    return isFormFieldsValid(this, part);
  }

  isTabFormValid(tab: TabAddress, ...row: Row): boolean {
    return isTabFormValid(this, tab, ...row);
  }

  validateFormPanelTabs(formIds?: string[], tabPanelId?: string | null, ...row: Row): boolean {
    const isValid = validateFormPanelTabs(this, formIds, tabPanelId, ...row);
    if (!isValid) showFirstFault(this);
    return isValid;
  }

  isUploadPanelValid(): boolean {
    return isUploadPanelValid(this);
  }

  /**
   * Uploads the waiting files. Callers pass the text "state" as the first argument, which has no meaning. Those with a
   * callback are about to send the form, so the user can't change it in the meantime. If they have removed a mandatory file,
   * the form isn't sent, unless it may lack that.
   */
  uploadFile(
    _state: string,
    callback?: (result: UploadResult) => void,
    failure?: () => void,
    { mayLackFiles }: UploadSettings = {},
  ) {
    const unlock = callback && lockForUpload(this);
    const mayGoOn = callback && !mayLackFiles && keepMandatoryFiles(this);
    const fail = () => {
      unlock?.();
      failure?.();
    };
    const goOn = leaving.withinStep((result: UploadResult) => {
      if (mayGoOn && !mayGoOn()) {
        fail();
        showFirstFault(this);
        return;
      }
      // The callback may lead the user to a wrong field.
      unlock?.();
      callback?.(result);
    });
    uploadFile(this, goOn, fail);
  }

  /** Returns whether the user has selected files that have not been uploaded. */
  hasWaitingFiles(): boolean {
    return hasWaitingFiles(this);
  }

  resetUploadPanel(): void {
    resetUploadPanel(this);
  }

  submitForm(submission: Submission): void {
    submitForm(this, submission);
  }

  exportForForms(type: string, title?: string, end?: MailEnd): void {
    if (this.isInitialized && !this.hasEnded) exportForm(this, type, title, end);
  }

  downLoadFile(attachment: Attachment): void {
    downloadAttachment(attachment);
  }

  getCurrentFormAdditionalData(): CurrentOptions[] {
    return getCurrentFormAdditionalData(this);
  }

  /** Also removes the form from the screen. Errors are only logged. */
  override destroy(): void {
    this.endOwned();
  }

  /** A listener that throws does not keep the form from opening. What it has registered until then holds. */
  private startListener(formId: string): void {
    const ListenerClass = VFLR.getListener(formId);
    if (ListenerClass) {
      noteListener(this, ListenerClass);
      this.listenerScope = runSafely(() => new ListenerClass({ fm: this }));
      runSafely(() => this.listenerScope?.registerHandlers?.());
    }
    const overrides = runSafely(() => this.runFormHandler(VFEC.PRE_INITIALIZE));
    if (!isObject(overrides)) return;
    this.preInitConfig = overrides as PreInitConfig;
    const { labelProposition } = overrides as { labelProposition?: LabelProportions };
    if (labelProposition) this.labelFieldPropostion = labelProposition;
  }

  private followWrapper(): void {
    this.hasWrapperEnded = true;
    this.func_queue.length = 0;
    if (this.autoDestroy) this.destroy();
  }

  /**
   * The clean-ups run in reverse order. So the handlers are removed before the fields, and are not
   * notified of their end.
   */
  private releaseAtEnd(): void {
    this.own(() => {
      if (this.hasWrapperEnded) return;
      this.followWrapper();
      this.wrapper.destroy();
    });
    this.own(() => {
      this.handlers.clear();
      this.listenerScope = undefined;
      this.model.destroy();
      this.screenView.destroy();
      this.purgeListeners();
      VFR.clearRequestQueue();
    });
  }
}

Object.assign(FormManager.prototype, operations);

publish('vq.form.FormManager', FormManager);
