import type { Listener } from '../events/observable';
import { vq } from '../root';
import { ajax } from '../server/ajax';
import { apply, applyIf } from '../values/copy';
import { isEmpty, isFunction, isObject } from '../values/kinds';
import { listPaths, listValueIn } from './listAnswer';
import { PagedRecords } from './pagedRecords';
import type { StoreConfig, StoreScope } from './storeConfig';
import { type LoadOptions, StoreDataController } from './storeDataController';
import { type ReaderConfig, StoreReader } from './storeReader';
import type { Fields } from './storeRecord';

declare global {
  interface VqCore {
    Store: typeof Store;
  }
}

export interface RemoteLoadOptions {
  /** Gets the server's answer first, and passes it on to the store. */
  cb?: Listener;
  scope?: { localAdditionalData?: Fields };
  localParam?: { localAdditionalData?: Fields };
}

/** The records of one view. They are loaded page by page, and can be selected and changed. */
export class Store extends PagedRecords {
  // The subclass of a server's script may have any of these settings as its members.
  declare reader: ReaderConfig;
  declare scope: StoreScope;
  autoLoad?: boolean;
  containerId?: string;
  bufferSize?: number | string;
  localAdditionalData?: Fields;
  declare loadedOnce: boolean;
  declare syncMode: boolean;
  private reloads = 0;
  /** Lets the next request load the same page as the last one, whose answer no longer counts. */
  returnToPage?: () => void;

  constructor(config: StoreConfig) {
    super();
    const { listeners = {}, dataController, ...fields } = config;
    apply(this, fields);
    for (const [event, listener] of Object.entries(listeners)) {
      if (isFunction(listener)) this.registerListener(event, listener as Listener, this.scope);
    }
    this.forgetRecords();
    this.params.start ??= 0;
    if (!isEmpty(this.bufferSize)) {
      this.params.limit = Number.parseInt(String(this.bufferSize), 10);
    }
    this.dataReader = new StoreReader(this.reader, this);
    this.scope.store = this;
    if (this.containerId && dataController) {
      this.dataController = new StoreDataController({ store: this });
    }
    if (this.autoLoad) this.load();
  }

  /** Loads the page at the offset in the parameters, not the first one. */
  reload(): void {
    this.reloads += 1;
    this.forgetRecords();
    this.load();
  }

  /**
   * Returns a test for whether the load that begins now is still valid. A reload cancels all
   * earlier loads, and so does destroying the store.
   */
  watchReloads(): () => boolean {
    const { reloads } = this;
    return () => this.reloads === reloads;
  }

  loadDataViaController(options: LoadOptions): void {
    this.dataController?.loadData(options);
  }

  loadPaginatedControllerData(): void {
    this.loadDataViaController({ ...this.controllerRoad, paginationTriggered: true });
  }

  /** Returns false, and sends no request, if all records are already loaded. */
  loadRemoteData(options: RemoteLoadOptions = {}): false | undefined {
    const { localParam, scope } = options;
    this.localAdditionalData = (isEmpty(localParam) ? scope : localParam)?.localAdditionalData;
    if (this.holdsAll()) {
      this.raiseEvent('load', []);
      return false;
    }
    const isOfThisLoad = this.watchReloads();
    let isAnswered = false;
    const params: Fields = {};
    if (this.raiseEvent('beforeload', params).includes(false)) return;
    const { records, start, loadedOnce } = this;
    const asked = this.params.start;
    let isReplaced = false;
    this.returnToPage = () => {
      isReplaced = true;
      apply(this, { records, start, loadedOnce });
      this.params.start = asked;
    };
    const isCurrent = () => isOfThisLoad() && !isReplaced;
    ajax({
      params: applyIf(params, this.params),
      method: 'POST',
      type: 'json',
      syncMode: this.syncMode,
      // With a reader of its own, a store of business code may get other answers.
      mustHave: this.dataReader.reader.root === listPaths.root ? 'response' : 'content',
      // The user has gone on, and would take the error for one of the screen on show.
      invokeFailure: isCurrent,
      success: (answer) => {
        isAnswered = true;
        if (isCurrent()) this.takeAnswer(answer, options);
      },
      // After an error of the server, neither `success` nor `failure` is called, but the view must
      // stop waiting.
      complete: (answer) => {
        if (!isAnswered && isCurrent()) this.raiseEvent('loadfailed', answer);
      },
    });
  }

  /** True if a further load would not request anything. */
  holdsAll(): boolean {
    const total = Number(this.totalAvailableRecords);
    return this.loadedOnce && (total <= Number(this.bufferSize) || this.start >= total);
  }

  private load(): void {
    if (this.dataController) this.loadDataViaController(this.controllerRoad);
    else this.loadRemoteData();
  }

  private get controllerRoad(): LoadOptions {
    return { callBack: this.controllerProcessedData, proxyCaller: this.loadRemoteData };
  }

  private forgetRecords(): void {
    this.records = [];
    this.consolidatedRecords = [];
    this.totalAvailableRecords = 0;
    this.loadedOnce = false;
    this.syncMode = true;
    this.start = 0;
    this.recordIndex = 0;
  }

  private takeAnswer(answer: unknown, { cb, scope }: RemoteLoadOptions): void {
    this.loadedOnce = true;
    const additionalData = listValueIn(answer).ADDITIONAL_DATA;
    if (isObject(additionalData)) apply(additionalData, this.localAdditionalData);
    const { dataController } = this;
    if (dataController && cb) {
      cb.call(scope ?? dataController, answer, this.controllerProcessedData);
    } else {
      this.processData(answer);
    }
  }
}

vq.core.Store = Store;
