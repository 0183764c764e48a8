import type { RequestParams } from '#core/server/requestConfig';
import { type ListAnswer, readListAnswer, toListValue } from '#core/store/listAnswer';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import type { ListMetadataMassage } from './listMetadata';
import { type ListModel, listPage } from './listModel';
import type { PageSteps } from './pageSteps';

type AnswerCallback = (answer: ListAnswer<StoreRecord>) => void;

/**
 * Loads the pages of a paging list. Each load takes the same steps, from `setInitialParams` to
 * `postload`. Scripts may take them themselves, and override each of them.
 */
export class PageLoader {
  /** The fields of the next request. */
  ajaxParams: RequestParams = {};
  /** Receives the answer of the latest load. */
  callback?: AnswerCallback;

  constructor(
    private readonly model: ListModel,
    readonly params: PageSteps,
  ) {}

  get listview(): ListModel['list'] {
    return this.model.list;
  }

  get listViewMD(): ListMetadataMassage | undefined {
    return this.params.md;
  }

  setInitialParams(): void {
    this.ajaxParams = this.params.getParams();
  }

  doAjax(callback?: AnswerCallback, scope: unknown = this.listview): void {
    this.callback = callback?.bind(scope);
    this.createStore(scope, this.ajaxParams);
  }

  createStore(_scope: unknown, fields: RequestParams): void {
    const { callback, params, listview } = this;
    const { isFurther } = params.begin();
    this.model.load(fields, {
      isFurther,
      answered: ({ records, additionalData }) => {
        // Scripts may load this store again after another load has failed.
        this.callback = callback;
        this.postload(records, additionalData);
      },
      failed: () => {
        params.fail();
        listview.showOrder?.();
      },
    });
  }

  postload(records: StoreRecord[], additionalData?: Fields): void {
    const page = listPage(records, additionalData);
    this.callback?.({ response: { value: toListValue(page, page.total) } });
  }

  /** Loads the records of a group, unless another load is running. */
  loadGroup(groupFilters: string, answered: (records: StoreRecord[]) => void): void {
    if (this.model.isRunning) return;
    this.params.openGroup(groupFilters);
    this.setInitialParams();
    this.doAjax((answer) => answered(readListAnswer<StoreRecord>(answer).records));
  }
}
