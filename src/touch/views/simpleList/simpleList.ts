import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { Store } from '#core/store/store';
import type { StoreRecord } from '#core/store/storeRecord';
import { namesTemplate } from '#kit/views/templateConfig';
import { ViewLoads } from '#kit/views/viewLoads';
import { touchRequests } from '#kit/widgets/requests/touchRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { ListUtility } from '../../lists/listUtility';
import { TouchView } from '../touchView';
import { SimpleListView } from './simpleListView';

/** Loads all records of a widget at once, and shows them in a plain list. */
export class SimpleList extends TouchView {
  declare widgetID: string;
  accumulate?: boolean;
  /** Set only if the rows come from a template. */
  drawing?: { store?: Store };

  protected override start(): void {
    this.widgetID = this.widgetId;
    // The list utility draws rows that come from a template.
    if (namesTemplate(this.md)) {
      this.accumulate = true;
      new ListUtility({ listObj: this });
      return;
    }
    this.getListBusinessData((records) => {
      const { md, appendTO: parent, widgetID } = this;
      new SimpleListView({ md, bd: records, parent, widgetID });
    });
  }

  get store() {
    return this.drawing?.store;
  }

  /** Calls back without records when the answer has none. */
  getListBusinessData(callback: (this: this, records?: StoreRecord[]) => void): void {
    const { md: viewMd, widgetId, multiView, scope, extraParamsHandler, extraParams } = this;
    const source = { widgetId, viewMd, multiView, scope, extraParamsHandler, extraParams };
    const loads = new ViewLoads(this, this.failedLoad, 'List');
    loads.load(viewRequest(touchRequests.records, source), ({ ALL_RECORDS }) =>
      callback.call(this, ALL_RECORDS || undefined),
    );
  }
}

VLCR.registerCmp({ COMP_TYPE: 'CLASSIC_GRID' }, SimpleList);
publish('vq.lib.simplelist', SimpleList);
