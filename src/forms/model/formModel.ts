import { type Listener, Observable } from '#core/events/observable';
import { publish } from '#core/registries/publish';
import { clone } from '#core/values/copy';
import { isEmpty, isFunction } from '#core/values/kinds';
import { VFEC } from '../formEvents';
import { AwaitedData } from './awaitedData';
import { type ModelData, readValue, writeValue } from './modelData';
import { RowPlaces } from './rowPlaces';
import { UserEntries } from './userEntries';

export interface ModelConfig {
  /** The model uses this object itself, so the caller and the model share it. */
  preData?: ModelData | null;
  scope?: unknown;
  listeners?: Record<string, unknown>;
}

/** If all values are empty, the data does not change. */
function withoutEmptyValues(data: ModelData): ModelData {
  const entries = Object.entries(data).filter(([, value]) => !isEmpty(value));
  return entries.length > 0 ? Object.fromEntries(entries) : data;
}

/** Holds the values of one live form, and raises the events that update the screen. */
export class FormModel extends Observable {
  declare md: ModelData;
  dataChanged = false;
  /** The data at the time when the form had loaded. */
  initModel: ModelData = {};
  /** What the user would lose. */
  readonly entries = new UserEntries();
  readonly rowPlaces = new RowPlaces();
  /** The data that the form is just taking, if it had to wait for it. */
  arrived?: AwaitedData;
  private readonly awaited = new Set<AwaitedData>();

  constructor({ preData, scope, listeners = {} }: ModelConfig = {}) {
    super();
    this.md = preData ?? {};
    this.addEvents(VFEC.APP_CHANGE, VFEC.CHANGE, VFEC.MODEL_DATA_CHANGE);
    for (const [event, listener] of Object.entries(listeners)) {
      if (isFunction(listener)) this.on(event, listener as Listener, scope);
    }
  }

  getValue(itemId: string, index?: number, multiFormId?: string): unknown {
    return readValue(this.md, { itemId, index, multiFormId });
  }

  /** Stores a value that code has set, and that the screen must show. */
  setValue(
    itemId: string,
    value: unknown,
    ignoreChanges?: boolean,
    index?: number,
    multiFormId?: string,
  ): void {
    this.updateField(itemId, value, index, multiFormId);
    if (!ignoreChanges) this.dataChanged = true;
    this.raiseEvent(VFEC.APP_CHANGE, VFEC.APP_CHANGE, itemId, value, index, multiFormId);
  }

  /** Stores a value that the user has entered, for which the change handlers must run. */
  updateValue(
    itemId: string,
    value: unknown,
    ignoreChanges?: boolean,
    index?: number,
    multiFormId?: string,
  ): void {
    if (!ignoreChanges) {
      for (const notes of [this.entries, ...this.awaited]) {
        notes.note(this.md, { itemId, index, multiFormId });
      }
      this.dataChanged = true;
    }
    this.updateField(itemId, value, index, multiFormId);
    this.raiseEvent(VFEC.CHANGE, VFEC.CHANGE, itemId, value, index, multiFormId);
  }

  /** Stores a value without an event, and does not mark the form as changed. */
  updateField(itemId: string, value: unknown, index?: number, multiFormId?: string): void {
    writeValue(this.md, { itemId, index, multiFormId }, value);
  }

  setModelData(data: ModelData, ignoreChanges?: boolean, ignoreNullChanges?: boolean): void {
    if (!ignoreChanges) this.dataChanged = true;
    this.md = ignoreNullChanges ? data : withoutEmptyValues(data);
    this.raiseEvent(VFEC.MODEL_DATA_CHANGE, VFEC.MODEL_DATA_CHANGE, this.md);
  }

  /** An entry replaces the whole entry of the model with the same name, even that of a sub-form. */
  applyModelData(data: ModelData, ignoreChanges?: boolean, ignoreNullChanges?: boolean): void {
    if (!ignoreChanges) this.dataChanged = true;
    Object.assign(this.md, ignoreNullChanges ? data : withoutEmptyValues(data));
    this.raiseEvent(VFEC.MODEL_DATA_CHANGE, VFEC.MODEL_DATA_CHANGE, this.md);
  }

  /** Call this when the values of a row have been removed. */
  noteRemovedRow(multiFormId: string, index: number): void {
    for (const one of [this.rowPlaces, ...this.awaited]) one.removeRow(multiFormId, index);
  }

  /** From now on, what the user enters is safe from the data that the form has requested. */
  awaitData(): AwaitedData {
    const data = new AwaitedData();
    this.awaited.add(data);
    return data;
  }

  /** Merges the data, unless its request has failed. Only what the user has entered counts as a change. */
  takeAwaited(awaited: AwaitedData, data?: ModelData): void {
    this.awaited.delete(awaited);
    if (!data) return;
    const entered = awaited.settle(this.md);
    this.entries.compareWith(data, entered);
    if (entered.length > 0) this.dataChanged = true;
    this.arrived = awaited;
    this.applyModelData(awaited.withEntries(data, this.md), true);
    this.arrived = undefined;
  }

  /** Returns the model's own data, not a copy. */
  getModelData(): ModelData {
    return this.md;
  }

  /** With false, the data has been sent or used, and the user may leave the form without a question. */
  setDataChanged(isChanged: boolean): void {
    this.dataChanged = isChanged;
    if (!isChanged) this.entries.forget();
  }

  serializeModelState(): void {
    this.initModel = clone(this.md);
  }

  /**
   * Late callers get an empty model. The data object itself does not change, because another form
   * may share it.
   */
  protected override forgetMembers(): void {
    this.md = {};
    this.initModel = {};
    this.entries.forget();
  }
}

publish('vq.form.FormModel', FormModel);
