import { runSafely } from '#core/log/runSafely';
import { needs } from '#core/needs';
import { ajax } from '#core/server/ajax';
import { isEmpty, isObject } from '#core/values/kinds';
import type { ItemDefinition } from '../contract/definition';
import type { FailedPart } from '../contract/wrapper';
import { VFEC } from '../formEvents';
import type { AwaitedData } from '../model/awaitedData';
import type { ModelData } from '../model/modelData';
import { hasRows } from '../rows/rowItems';
import { lockFields } from '../submission/lockPart';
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
  | 'wrapper'
  | 'getFormView'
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
 * Returns the fields of the request that the form's PRE_MODEL_LOAD handler wants, or nothing if it wants none. Without
 * the stored data, the form must not be sent, so a handler that throws is a failed load.
 */
function fieldsOf(form: LoadedForm): object | undefined {
  const params = { FORM_ID: form.formId, forceCallbacks: true };
  const wanted = form.runFormHandler(VFEC.PRE_MODEL_LOAD, params);
  return wanted ? { ...params, ...(isObject(wanted) && wanted) } : undefined;
}

const containsRows = (items: ItemDefinition[] = []): boolean =>
  items.some((item) => hasRows(item) || containsRows(item.children));

/** The load of a form's data, which the user can start again after it has failed. */
export class ModelLoad {
  private readonly awaited: AwaitedData;
  private readonly failure?: FailedPart;
  private isRunning = false;
  private releaseRows?: () => void;

  constructor(
    private readonly form: LoadedForm,
    /** The fields of the request. They are missing if the handler that names them has failed. */
    private params: object | undefined,
    private readonly finish: () => void,
  ) {
    this.awaited = form.model.awaitData();
    // Without this handler, the form does not use the answer.
    if (!form.hasFormHandler(VFEC.POST_MODEL_LOAD)) return;
    this.failure = form.wrapper.createFailedLoad?.(() => this.start(), true);
    // After a failure, business code may get the data in another way.
    form.model.on(VFEC.MODEL_DATA_CHANGE, () => {
      if (this.isRunning) return;
      this.failure?.end();
      this.lockRows();
    });
  }

  /** Says whether the form still has to wait for its data, or doesn't get it. */
  get isOpen(): boolean {
    return this.isRunning || this.failure?.isTold === true;
  }

  /**
   * Keeps a form with rows locked as long as it lacks its data. What the user entered in an empty row would otherwise end
   * up in the stored record that comes to stand there, between the values of that record.
   */
  lockRows(): void {
    const { form } = this;
    if (!this.isOpen) {
      this.releaseRows?.();
      this.releaseRows = undefined;
    } else if (containsRows(form.formData?.children)) this.releaseRows ??= lockFields(form);
  }

  start(): void {
    const { form } = this;
    if (this.isRunning || form.hasEnded) return;
    this.params ??= fieldsOf(form);
    if (!this.params) {
      this.take();
      this.end();
      return;
    }
    if (needs.networkState !== 'ACTIVE') {
      const values = valuesOf(form, undefined, 'INACTIVE');
      if (values) this.take(values);
      this.end();
      return;
    }
    this.isRunning = true;
    this.lockRows();
    ajax({
      params: { ...this.params },
      success: form.whileAlive((answer: unknown) => this.take(valuesOf(form, answer, 'ACTIVE'))),
      failure: form.whileAlive((request) => {
        this.isRunning = false;
        form.runFormHandler(VFEC.POST_MODEL_LOAD, request, { NetworkState: 'ACTIVE' });
      }),
      complete: form.whileAlive(() => this.end()),
    });
  }

  private take(values?: ModelData): void {
    this.failure?.end();
    this.form.model.takeAwaited(this.awaited, values);
  }

  /** After data has come, there is nothing to tell. */
  end(): void {
    this.isRunning = false;
    this.failure?.tell();
    this.lockRows();
    this.finish();
  }
}

/**
 * Loads the form's data if its PRE_MODEL_LOAD handler requests that. The continuation runs once
 * this has been decided, and again at the end of each load.
 */
export function loadModel(form: LoadedForm, continuation?: () => void): ModelLoad | undefined {
  const finish = form.whileAlive(() => {
    form.model.serializeModelState();
    continuation?.();
  });
  if (form.loadsModel === false || !form.hasFormHandler(VFEC.PRE_MODEL_LOAD)) {
    finish();
    return undefined;
  }
  const asked = runSafely(() => ({ fields: fieldsOf(form) }));
  continuation?.();
  if (form.hasEnded || (asked && !asked.fields)) return undefined;
  const load = new ModelLoad(form, asked?.fields, finish);
  if (asked) load.start();
  else load.end();
  return load;
}
