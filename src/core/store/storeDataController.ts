import type { Listener } from '../events/observable';
import { LOGGER } from '../log/logger';
import { needs } from '../needs';
import { VWEH } from '../registries/widgetEventHandlers';
import { VWEC } from '../registries/widgetEvents';
import { vq } from '../root';
import { dataLoadCallBackTimer } from '../timers/dataLoadWait';
import { DelayedTask } from '../timers/delayedTask';
import { decode, encode } from '../values/encoding';
import { format } from '../values/format';
import { isArray, isEmpty } from '../values/kinds';
import { Consolidation } from './consolidation';
import { listPaths } from './listAnswer';
import type { Fields, StoreRecord } from './storeRecord';

declare global {
  interface VqCore {
    StoreDataController: typeof StoreDataController;
  }
}

export type TakeAnswer = (answer: unknown, local: boolean, remote: boolean) => void;

export interface LoadOptions {
  /** Adds the local records to the store. */
  callBack?: TakeAnswer;
  /** Sends the store's own request. */
  proxyCaller?(options: { cb: Listener; scope: StoreDataController }): unknown;
  /** The load is for the next page. */
  paginationTriggered?: boolean;
}

/**
 * At each load, asks the widget's business code for local records and for changes of the request.
 */
export class StoreDataController extends Consolidation {
  readonly reader = this.store.dataReader;
  readonly containerId = this.store.containerId;
  readonly responseFormat =
    '{ "response": { "value": { "ALL_RECORDS": {0}, "ADDITIONAL_DATA": {1} } } }';

  readonly getLocalData = this.reader.createAccessor<StoreRecord[]>(listPaths.root);
  readonly getRemoteData = this.getLocalData;
  readonly getLocalAdditionalData = this.reader.createAccessor<Fields>(listPaths.additionalData);
  readonly getSyncMode = this.reader.createAccessor('response.syncMode');
  readonly getCancelLoad = this.reader.createAccessor('response.cancelLoad');
  readonly getDataMerge = this.reader.createAccessor('response.dataMerge');
  readonly getLocalDataUniqueColumn = this.reader.createAccessor<string>('response.uniqueColumn');

  get syncMode(): boolean {
    return this.localDataParams.syncMode ?? true;
  }

  get localAdditionalData(): Fields | undefined {
    return this.localDataParams.localAdditionalData;
  }

  /**
   * The widget has only a short time to answer. After that, the load continues without local
   * records.
   */
  loadData(options: LoadOptions): void {
    const isCurrent = this.store.watchReloads();
    let decided = false;
    const decide = () => {
      const isRepeated = decided;
      decided = true;
      wait.cancel();
      if (isCurrent()) this.decide(options, isRepeated);
    };
    const wait = new DelayedTask(decide);
    this.clearEventRetrievedParams();
    this.initController(decide);
    if (!decided) wait.delay(dataLoadCallBackTimer.getTimeout());
  }

  clearEventRetrievedParams(): void {
    this.localDataParams = {};
  }

  initController(goOn: () => void): void {
    this.beforeDataLoad(this.handler(VWEC.BEFORE_DATA_LOAD), undefined, goOn);
  }

  /**
   * A handler may answer at once, later, several times or never. The load continues at each answer.
   */
  beforeDataLoad(handler: Listener | null | undefined, _: unknown, goOn: () => void): void {
    if (!handler) {
      goOn.call(this);
      return;
    }
    const isCurrent = this.store.watchReloads();
    this.ask(handler, (answer: unknown) => {
      if (!isCurrent()) return;
      this.remember(answer);
      goOn.call(this);
    });
  }

  /** The widget may change the server's answer before the store reads it. */
  dataLoader(answer: unknown, takeAnswer: TakeAnswer): void {
    const handler = this.handler(VWEC.AFTER_DATA_LOAD);
    if (handler) this.ask(handler, answer);
    takeAnswer.call(this.store, answer, false, true);
  }

  private handler(event: string): Listener | null {
    return VWEH.getHandler(this.containerId ?? '', event);
  }

  /** If a handler fails, the widget must still get its records. */
  private ask(handler: Listener, last: unknown): void {
    try {
      handler.call(this, this.containerId, this.store.getParams(), needs.networkState, last);
    } catch (error) {
      LOGGER.error(error);
    }
  }

  private remember(answer: unknown): void {
    if (isEmpty(answer)) {
      this.localDataParams = {};
      return;
    }
    const localData = this.getLocalData(answer) ?? {};
    LOGGER.info('localResponse', isArray(localData) ? localData.length : 0);
    this.localDataParams = {
      localData,
      syncMode: this.getSyncMode(answer) !== false,
      cancelLoad: this.getCancelLoad(answer) === true,
      dataMerge: this.getDataMerge(answer) === true,
      localAdditionalData: this.getLocalAdditionalData(answer) ?? {},
      localDataUniqueColumn: this.getLocalDataUniqueColumn(answer) ?? '',
    };
  }

  /** After a late answer, the load is repeated. It must not go on to the next page. */
  private decide(
    { callBack, proxyCaller, paginationTriggered }: LoadOptions,
    isRepeated: boolean,
  ): void {
    const { store } = this;
    const { localData, cancelLoad } = this.localDataParams;
    if (!proxyCaller) {
      store.loadRemoteData();
      return;
    }
    if (cancelLoad || (!isEmpty(localData) && !paginationTriggered)) {
      if (callBack) callBack.call(store, this.localAnswer(), true, false);
      else store.loadRemoteData();
    }
    if (cancelLoad) return;
    store.syncMode = this.syncMode;
    if (isRepeated) store.returnToPage?.();
    proxyCaller.call(store, { cb: this.dataLoader, scope: this });
  }

  /** The JSON text creates copies of the widget's records for the store. */
  private localAnswer(): unknown {
    const { localData, localAdditionalData } = this.localDataParams;
    return decode(format(this.responseFormat, encode(localData), encode(localAdditionalData)));
  }
}

vq.core.StoreDataController = StoreDataController;
