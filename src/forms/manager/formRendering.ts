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
import type { FormManager } from './formManager';

/** The time in milliseconds that the fields of a lazy panel need to draw themselves. */
const lazyPanelDelay = 100;

/** A form that was added to another one, until it is drawn. */
interface AddedForm {
  /** Draws the form, once its definition has come. */
  draw?: () => void;
  hasFailed?: boolean;
}

/** Takes a form from its definition to the screen, together with the forms that are added to it. */
export class FormRendering {
  readonly pushFormRequestQueue: PushedForm[] = [];
  private evaluators: ConditionalEvaluator[] = [];
  /** What loads each form that was added but is not drawn yet, by form id. */
  readonly awaitedForms = new Map<string, () => void>();
  /** These forms are drawn in the order in which they were added, whichever definition comes first. */
  private readonly addedForms: AddedForm[] = [];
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
    this.createLoader((processed) => this.form.initializeFormPanel(processed))();
    this.isStarting = false;
  }

  /** Returns a function that loads a form, and that the user can call again if this fails. */
  private createLoader(
    draw: (processed: ProcessedForm) => void,
    pushed?: PushedForm,
    noteFailure?: () => void,
  ): () => void {
    const { form } = this;
    let isLoading = false;
    const load = () => {
      if (isLoading || form.hasWrapperEnded) return;
      isLoading = true;
      const take = (processed: ProcessedForm) => {
        failedLoad?.end();
        draw(processed);
      };
      new FormRenderer(form, take, pushed, () => {
        isLoading = false;
        failedLoad?.tell();
        noteFailure?.();
      });
    };
    const failedLoad = form.wrapper.createFailedLoad?.(load);
    return load;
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
    const loadAgain = this.awaitedForms.get(pushed.formId);
    if (loadAgain) {
      if (this.hasPanel) loadAgain();
      return;
    }
    const request = { ...pushed, direction: pushed.direction ?? 'BOTTOM' };
    const load = this.createLoaderInTurn(request);
    this.pushFormRequestQueue.push(request);
    this.awaitedForms.set(pushed.formId, load);
    if (this.hasPanel) this.pushWaitingForms();
  }

  pushWaitingForms(): void {
    for (const pushed of this.pushFormRequestQueue.splice(0)) {
      if (this.form.hasWrapperEnded) return;
      this.awaitedForms.get(pushed.formId)?.();
    }
  }

  private createLoaderInTurn(pushed: PushedForm): () => void {
    const added: AddedForm = {};
    this.addedForms.push(added);
    const take = (processed: ProcessedForm) => {
      added.draw = () => this.addForm(processed, pushed);
      this.drawNext();
    };
    return this.createLoader(take, pushed, () => {
      added.hasFailed = true;
      this.drawNext();
    });
  }

  /** A form that has failed to load keeps no other from being drawn. */
  private drawNext(): void {
    const next = this.addedForms.find(({ draw, hasFailed }) => draw || !hasFailed);
    if (!next?.draw) return;
    this.addedForms.splice(this.addedForms.indexOf(next), 1);
    runSafely(next.draw);
    this.drawNext();
  }

  private addForm(processed: ProcessedForm, pushed: PushedForm): void {
    const { form } = this;
    if (form.hasWrapperEnded || !form.formData) return;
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
    this.awaitedForms.delete(pushed.formId);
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
