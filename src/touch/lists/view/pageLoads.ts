import type { Store } from '#core/store/store';
import { isEmpty } from '#core/values/kinds';
import type { FilterSlot } from '#kit/lists/filters/filterSlots';
import { addFilter } from '#kit/lists/filters/requestFields';
import { GrowingStore } from '#kit/lists/growingStore';
import { ListLoads } from '#kit/lists/listLoads';
import { loadPage } from '#kit/lists/loadPage';
import { drawChanges, numberByIndex } from '#kit/lists/shownChanges';
import { keepRows } from './keptRows';
import type { ListTable } from './listTable';

/** The page and the filter that the list has once the answer has arrived. */
export interface PageStep {
  /** Counts from 0. */
  page: number;
  /** The user's filter. It has no fields where there is none. */
  filter: FilterSlot;
}

/** Loads the records of a table. Each page has a store of its own, which may grow by further records. */
export class PageLoads {
  private readonly loads: ListLoads<Store>;
  private isGrowing = false;

  constructor(private readonly list: ListTable) {
    this.loads = new ListLoads(list.utility.config.failedLoad);
    list.own(() => this.loads.end());
  }

  take(step: PageStep): void {
    const { list, loads } = this;
    const params = list.generateParams(step.page);
    if (!isEmpty(step.filter)) addFilter(params, step.filter);
    loadPage(
      loads,
      {
        widgetId: list.widgetID,
        params,
        // Until the answer arrives, the earlier store still serves the rows on the screen.
        scope: {},
        listeners: {
          postupdate: drawChanges((changes) => {
            const { shown } = loads;
            if (!shown) return;
            const { consolidatedRecords, additionalData } = shown;
            const restore = keepRows(list, changes);
            numberByIndex(consolidatedRecords);
            list.postLoad(consolidatedRecords, additionalData);
            restore();
          }),
        },
        accumulate: list.utility.accumulate,
        bufferSize: list.perPage,
        answered: (store, records, additionalData) => {
          this.isGrowing = false;
          list.show(store, step, records, additionalData ?? undefined);
        },
        failed: () => {
          this.isGrowing = false;
        },
      },
      GrowingStore,
    );
  }

  /** Loads the records that follow those on the screen, unless that is already running. */
  loadMore(): void {
    if (this.isGrowing || this.loads.isRunning) return;
    this.isGrowing = true;
    this.loads.shown?.loadPaginatedControllerData();
  }
}
