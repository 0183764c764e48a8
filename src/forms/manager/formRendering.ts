import { plainText } from '#core/dialogs/plainText';
import { runSafely } from '#core/log/runSafely';
import { VLCR } from '#core/registries/componentRegistry';
import { ConditionalEvaluator } from '../conditions/conditionalEvaluator';
import type { ItemConfig, ProcessedForm, PushedForm } from '../contract/itemConfig';
import type { LazyPanelConfig } from '../contract/wrapper';
import { FormRenderer } from '../definitions/formRenderer';
import { formPanelType } from '../definitions/typeMap';
import { VFEC } from '../formEvents';
import { titleOf } from '../values/texts/labels';
import { readTexts } from '../values/texts/loadedTexts';
import { drawAllRows } from './findField';
import type { FormManager } from './formManager';
import { isFollowedByScript } from './scriptListeners';

/** The time in milliseconds that the fields of a lazy panel need to draw themselves. */
const lazyPanelDelay = 100;

/** The load of a form. The user can start it again if it fails. */
interface FormLoad {
  start(): void;
  /** Nothing is drawn any more, and nothing told of a failure. */
  cancel(): void;
}

/** A form that was added to another one, until it is drawn. */
interface AddedForm {
  load?: FormLoad;
  /** Draws the form, once its definition has come. */
  draw?: () => void;
  hasFailed?: boolean;
}

/** Takes a form from its definition to the screen, together with the forms that are added to it. */
export class FormRendering {
  readonly pushFormRequestQueue: PushedForm[] = [];
  private evaluators: ConditionalEvaluator[] = [];
  /** The forms that were added but are not drawn yet, by form id. */
  readonly awaitedForms = new Map<string, AddedForm>();
  /** These forms are drawn in the order in which they were added, whichever definition comes first. */
  private readonly addedForms = new Set<AddedForm>();
  private hasPanel = false;
  /**
   * If the definition is in memory, it arrives while the manager's constructor is still running.
   */
  private isStarting = false;

  constructor(private readonly form: FormManager) {
    form.own(() => this.dropEvaluators());
  }

  start(): void {
    this.isStarting = true;
    this.createLoad((processed) => this.form.initializeFormPanel(processed)).start();
    this.isStarting = false;
  }

  private createLoad(
    draw: (processed: ProcessedForm) => void,
    pushed?: PushedForm,
    noteFailure?: () => void,
  ): FormLoad {
    const { form } = this;
    let isLoading = false;
    let renderer: FormRenderer | undefined;
    const start = () => {
      if (isLoading || form.hasWrapperEnded) return;
      isLoading = true;
      const take = (processed: ProcessedForm) => {
        failedLoad?.end();
        draw(processed);
      };
      renderer = new FormRenderer(form, take, pushed, () => {
        isLoading = false;
        failedLoad?.tell();
        noteFailure?.();
      });
    };
    const failedLoad = form.wrapper.createFailedLoad?.(start);
    const cancel = () => {
      renderer?.cancel();
      failedLoad?.end();
    };
    return { start, cancel };
  }

  buildPanel(processed: ProcessedForm): void {
    const { form } = this;
    if (form.hasWrapperEnded) return;
    const { formData, formDesc, formLogo } = processed;
    this.readData(formData);
    this.dropEvaluators();
    this.evaluators.push(new ConditionalEvaluator(form, formData));
    const title = titleOf(processed);
    const formTitle = title && plainText(title);
    Object.assign(form, { formData, formTitle, formDesc, formLogo });
    processed.scope = form;
    if (form.lazzyFormPanel && form.wrapper.addLazyPanel) {
      form.wrapper.addLazyPanel(this.lazyPanelOf(processed));
    } else {
      const panel = VLCR.createInstance({ COMP_TYPE: 'FORM_PANEL' }, processed);
      if (panel) form.wrapper.appendFormPanel(panel.getItem(0));
    }
    this.hasPanel = true;
    form.pushFormFromQueue();
  }

  /** If a handler throws, the form must still appear. */
  finish(): void {
    const { form } = this;
    if (form.hasWrapperEnded) return;
    form.formPanelRendered = true;
    runSafely(() => form.initiateModel());
    form.execute_queue();
    form.raisePostFormRender();
  }

  /** The form's creator must have a reference to the manager before the events are raised. */
  announce(): void {
    const { form } = this;
    if (this.isStarting) {
      queueMicrotask(() => this.announce());
      return;
    }
    if (form.hasWrapperEnded) return;
    form.isInitialized = true;
    if (isFollowedByScript(form)) drawAllRows(form);
    this.applyConditions();
    runSafely(() => form.runFormHandler(VFEC.POST_FORM_RENDERER));
    form.raiseEvent('initialized', form);
    form.isOpening = false;
  }

  applyConditions(): void {
    for (const evaluator of this.evaluators) evaluator.evaluateStoredValues();
  }

  applyRowConditions(index: number, multiFormId: string): void {
    for (const evaluator of this.evaluators) evaluator.evaluateRow(index, multiFormId);
  }

  pushForm(pushed: PushedForm): void {
    const awaited = this.awaitedForms.get(pushed.formId);
    if (awaited) {
      if (this.hasPanel) awaited.load?.start();
      return;
    }
    const request = { ...pushed, direction: pushed.direction ?? 'BOTTOM' };
    this.pushFormRequestQueue.push(request);
    this.awaitedForms.set(pushed.formId, this.createFormInTurn(request));
    if (this.hasPanel) this.pushWaitingForms();
  }

  /** Forgets an added form that is not drawn yet. Returns false if there is none with this id. */
  dropForm(formId: string): boolean {
    const awaited = this.awaitedForms.get(formId);
    if (!awaited) return false;
    this.awaitedForms.delete(formId);
    awaited.load?.cancel();
    this.addedForms.delete(awaited);
    // Those that were added later had to wait for it.
    this.drawNext();
    return true;
  }

  pushWaitingForms(): void {
    for (const pushed of this.pushFormRequestQueue.splice(0)) {
      if (this.form.hasWrapperEnded) return;
      this.awaitedForms.get(pushed.formId)?.load?.start();
    }
  }

  private createFormInTurn(pushed: PushedForm): AddedForm {
    const added: AddedForm = {};
    this.addedForms.add(added);
    const take = (processed: ProcessedForm) => {
      added.draw = () => this.addForm(processed, pushed);
      this.drawNext();
    };
    added.load = this.createLoad(take, pushed, () => {
      added.hasFailed = true;
      this.drawNext();
    });
    return added;
  }

  /** A form that has failed to load keeps no other from being drawn. */
  private drawNext(): void {
    const next = [...this.addedForms].find(({ draw, hasFailed }) => draw || !hasFailed);
    if (!next?.draw) return;
    this.addedForms.delete(next);
    runSafely(next.draw);
    this.drawNext();
  }

  private addForm(processed: ProcessedForm, pushed: PushedForm): void {
    const { form } = this;
    if (form.hasWrapperEnded || !form.formData || !this.awaitedForms.has(pushed.formId)) return;
    if (!form.formPanelRendered) {
      form.add_to_queue(this.addForm, this, [processed, pushed]);
      return;
    }
    const { formData } = processed;
    this.readData(formData);
    // A form that was removed may be added again, and must then be in the tree only once.
    const others = (form.formData.children ?? []).filter(
      (child) => child.formInd !== 'Y' || child.formId !== formData.formId,
    );
    form.formData.children =
      pushed.direction === 'TOP' ? [formData, ...others] : [...others, formData];
    form.screenView.updateParentForm(pushed, form.formData.formId);
    processed.scope = form;
    form.wrapper.handleSubForm?.(processed);
    form.lockAwaitedRows();
    this.awaitedForms.delete(pushed.formId);
    form.execute_queue();
    const evaluator = new ConditionalEvaluator(form, formData);
    this.evaluators.push(evaluator);
    evaluator.evaluateStoredValues();
  }

  private readData({ children }: ItemConfig): void {
    const { model, readsTexts } = this.form;
    if (readsTexts !== false) readTexts(model.md, children);
  }

  private lazyPanelOf({ bundleKey, formData }: ProcessedForm): LazyPanelConfig {
    const { form } = this;
    const afterrender = () => {
      const timer = setTimeout(() => form.finishRender(), lazyPanelDelay);
      form.own(() => clearTimeout(timer));
    };
    return {
      xtype: formPanelType,
      bundleKey,
      formData,
      formId: form.formId,
      itemId: form.formId,
      model: form.model,
      preInitConfig: form.preInitConfig,
      screenView: form.screenView,
      fm: form,
      manager: form,
      lazzyFormPanel: true,
      defaults: { layout: 'tableform', anchor: '100%' },
      listeners: { afterrender },
    };
  }

  private dropEvaluators(): void {
    for (const evaluator of this.evaluators.splice(0)) evaluator.detach();
  }
}
