/*
 * Draws a widget's records through a template and redraws them whenever a page arrives or a script
 * changes the store. Metadata without columns and function takes a shorter path: the template is
 * inserted once and no store exists. Otherwise the store's load and postupdate listeners both lead
 * to loadDynamicTemplate, which waits for the markup, and then to applyDynamicTemplate, which
 * swaps the content and puts back what the user has typed and opened. Templates can arrive out of
 * order, so each drawing checks that it is still the newest before it touches the page.
 */
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { listPaths, uniqueColumnPath } from '#core/store/listAnswer';
import type { RecordChange } from '#core/store/recordChanges';
import type { Store } from '#core/store/store';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { askAboutRows } from '#kit/leaving/askAboutRows';
import { GrowingStore } from '#kit/lists/growingStore';
import { drawChanges, numberByIndex } from '#kit/lists/shownChanges';
import { namesTemplate, readTemplateConfig, templateSettings } from '#kit/views/templateConfig';
import { noDataText } from '#kit/views/viewTexts';
import { DrawingOrder } from '#kit/views/wholeTemplate';
import { touchRequests } from '#kit/widgets/requests/touchRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ListUtility } from '../../lists/listUtility';
import type { ListScope } from '../../lists/view/listTable';
import { keepTypedValues } from '../../lists/view/typedValues';
import { clearContent } from '../../widgets/clearContent';
import { listenToMarks } from '../markedElements';
import { UtilityDrawing } from '../utilityDrawing';
import { drawRecords, isWhole } from './drawRecords';
import { keepChosenRow, listenToRows } from './recordRows';
import { entriesIn } from './templateEntries';
import './templateWidget.css';

/**
 * Matches the control of a template as well as the button from offerMore, so one listener serves
 * both.
 */
const moreControl = '[data-item-id="vq-tpl-pagination"]';

/** Shows the records of the widget through a template, or the template alone. */
export class TemplateWidget extends UtilityDrawing {
  declare utility: ListUtility;
  declare md: ViewMetadata;
  declare id: string;
  declare widgetID: string;
  declare parentElem: HTMLElement;
  parentScope?: ListScope;
  declare templateConfig: string;
  /** These fields go with every request. */
  additionalParams?: RequestParams;
  /** Undefined for a template without records. */
  store?: Store;
  /** The records on the screen. */
  declare listData: StoreRecord[];
  /** True after the user has asked for further records. */
  declare isPagination: boolean;
  /** Those that the elements on the screen have been drawn from. */
  declare private drawnRecords: StoreRecord[];
  /** What scripts have changed in the records since. */
  declare private changes: RecordChange[];
  /**
   * True from a request for records until its answer or failure. Further taps on the control are
   * ignored meanwhile.
   */
  declare private isLoading: boolean;
  /**
   * Lets a drawing whose markup arrives late find out that a newer one has begun.
   */
  declare private drawings: DrawingOrder;

  protected override _init(): void {
    const { utilityScope: utility, parent } = this.options;
    this.utility = utility;
    this.md = utility.listViewMD;
    this.id = utility.id;
    this.widgetID = utility.widgetID;
    this.parentElem = parent;
    this.parentScope = (utility.scope as ListScope | undefined) ?? undefined;
    this.templateConfig = readTemplateConfig(this.md.TEMPLATE_CONFIG);
    // The fields are only declared above, so they need their starting values before the first load
    // can use them.
    this.listData = [];
    this.drawnRecords = [];
    this.changes = [];
    this.isPagination = false;
    this.drawings = new DrawingOrder();
    utility.config.drawing = this;
    this.listenToContent();
    askAboutRows(this, entriesIn(this));
    if (this.isStatic) this.loadStaticTemplate();
    else this.createStore();
  }

  generateParams(): RequestParams {
    const { utility, md: viewMd, widgetID: widgetId, multiView, additionalParams } = this;
    // The widget itself stands in if the utility's scope is undefined. A scope of null is passed
    // on as it is.
    const { scope = this, extraParamsHandler, extraParams } = utility;
    const fields = utility.getSortable();
    const handlers = { multiView, scope, extraParamsHandler, extraParams, additionalParams };
    return viewRequest(touchRequests.records, { widgetId, viewMd, ...handlers, fields });
  }

  /** True for a view without columns and function, which has nothing to request. */
  private get isStatic(): boolean {
    return isEmpty(this.md.FLD_COLUMN_LIST) && isEmpty(this.md.FUNCTION_CODE);
  }

  createStore(): void {
    this.isLoading = true;
    const { utility, widgetID, md } = this;
    const { failedLoad } = utility.config;
    this.store = new GrowingStore({
      params: this.generateParams(),
      scope: {},
      reader: { ...listPaths, idProperty: uniqueColumnPath },
      listeners: {
        // With each page the listener gets the records to draw, and the row numbers and the user's
        // input are then matched against this list.
        load: (records: StoreRecord[], additionalData?: Fields) => {
          this.isLoading = false;
          failedLoad.end();
          this.loadDynamicTemplate(records, additionalData);
        },
        postupdate: drawChanges((changes) => {
          // The changes pile up until a drawing reaches the page. If a newer drawing overtakes
          // this one, its changes are still there for the newer one.
          this.changes.push(...changes);
          const { consolidatedRecords = [], additionalData } = this.store ?? {};
          this.loadDynamicTemplate(consolidatedRecords, additionalData);
        }),
        // The rows on the screen stay. Resetting the flag lets the next tap ask for the same page
        // again.
        loadfailed: () => {
          this.isLoading = false;
          failedLoad.tell();
        },
      },
      containerId: widgetID,
      dataController: true,
      id: `store-${widgetID}`,
      accumulate: utility.accumulate,
      // A template that arranges the records itself needs all of them.
      bufferSize: isWhole(md) ? undefined : utility.perPage,
    });
    this.own(() => this.store?.destroy());
    // The request starts last, when the store is assigned and its end is tied to that of the
    // widget.
    this.store.reload();
  }

  loadStaticTemplate(): void {
    if (!namesTemplate(this.md) || !this.templateConfig) {
      this.renderNoDataMsg();
      return;
    }
    const { file, basePath } = templateSettings(this.md, 'jqm');
    // Markup that arrives after the widget has ended is dropped.
    const show = this.whileAlive((markup: string) => this.applyStaticTemplate(markup));
    vq.templateManager.createTemplate(file, {}, basePath).getTemplate(show);
  }

  applyStaticTemplate(markup: string): void {
    // Nothing is cleared here, so the template comes after whatever the element already contains.
    this.parentElem.insertAdjacentHTML('beforeend', markup);
    this.announce({ elem: this.parentElem });
  }

  loadDynamicTemplate(records: StoreRecord[], additionalData?: Fields): void {
    // This comes before the check for an empty list, so that an empty answer also outdates a
    // drawing still waiting for its template. Otherwise old rows could replace the text for no
    // data.
    const isNewest = this.drawings.begin();
    if (records.length === 0) {
      if (isNewest()) this.renderNoDataMsg();
      return;
    }
    // Taps and changes find their record through the store by row index, so the numbers have to be
    // right before the template writes them into the markup.
    numberByIndex(records);
    const show = this.whileAlive((drawn: HTMLElement) => {
      if (!isNewest()) return;
      // Set only now, when the markup is there. Until then listData still describes the rows on
      // the screen.
      this.listData = records;
      this.applyDynamicTemplate(drawn);
    });
    drawRecords(this, records, additionalData, show);
  }

  /** What the user has typed and opened stays with its record when others come or go. */
  applyDynamicTemplate(drawn: HTMLElement): void {
    const { parentElem, listData, drawnRecords, changes } = this;
    // A field in closed details can't take the focus.
    const kept = [
      keepChosenRow(parentElem, drawnRecords),
      keepTypedValues(parentElem, drawnRecords, changes.splice(0)),
    ];
    clearContent(parentElem);
    parentElem.append(drawn);
    // The new rows must be in the page by now, because a detached field can't take the focus.
    for (const putBack of kept) putBack(listData);
    this.drawnRecords = listData;
    // The control is settled before the event, so business code finds the content complete.
    this.offerMore();
    this.announce({ elem: parentElem, records: listData });
  }

  renderNoDataMsg(): void {
    clearContent(this.parentElem);
    const table = element('table', { class: 'custom-template' });
    const cell = table.insertRow().insertCell();
    cell.className = 'noData';
    cell.innerHTML = cleanMarkup(noDataText(this.md));
    this.parentElem.append(table);
  }

  private announce(details: object): void {
    // A view without a template in its metadata raises no event.
    if (this.templateConfig) this.raise(VWEC.AFTER_TEMPLATE_LOAD, details);
  }

  /** A template may contain this control itself. */
  private offerMore(): void {
    const { parentElem, store } = this;
    const controls = $(parentElem).find(moreControl);
    // A missing or unreadable total counts as 0, and no control is offered then. With 2 records in
    // the store, a total of 3 keeps the control and a total of 2 removes it.
    const total = Number(store?.getTotalCount()) || 0;
    if (!store || store.holdsAll() || total <= store.getCount()) {
      controls.remove();
      return;
    }
    if (controls.length > 0) return;
    const settings = {
      type: 'button',
      class: 'btn-default template-more',
      'data-item-id': 'vq-tpl-pagination',
    };
    parentElem.append(element('button', settings, frameworkText('LBL_PAGIN_LABEL')));
  }

  private loadMore(): void {
    if (this.isLoading) return;
    // Set before the request, so that a second tap can't ask for the same page.
    this.isLoading = true;
    this.isPagination = true;
    this.store?.loadPaginatedControllerData();
  }

  private listenToContent(): void {
    const { parentElem } = this;
    // The listener sits on the parent element and so outlasts the rows, which are replaced at each
    // drawing.
    listen(this, parentElem, 'click', moreControl, () => this.loadMore());
    // A tap on a field must not do anything else to its record.
    listen(this, parentElem, 'click', '[data-input="true"]', (event) => event.stopPropagation());
    // Without records the handlers get an empty string in place of the record.
    const recordAt = (rowIndex: number) => (this.isStatic ? '' : this.store?.getAt(rowIndex));
    listenToMarks(this, parentElem, {
      changed: ({ rowIndex, columnId, value }, previous) =>
        this.raise(VWEC.CELL_DATA_CHANGE, recordAt(rowIndex), columnId, value, previous),
      tapped: ({ rowIndex, columnId, value }) => {
        const record = recordAt(rowIndex);
        // Only a template without records raises events for a form around it.
        const { fm, config } = (this.isStatic && this.parentScope) || {};
        const itemId = config?.itemId ?? '';
        // The event for the row comes before the one for the cell, and the handler of a
        // surrounding form follows each of them. For the lone template of item I1 with the text
        // Hello, cellClickHandler gets I1, an empty column, Hello and an empty record.
        this.raise(VWEC.ROW_CLICK, rowIndex, record);
        fm?.rowClickHandler(itemId, rowIndex, record);
        this.raise(VWEC.CELL_CLICK, columnId, value, record);
        fm?.cellClickHandler(itemId, columnId, value, record);
      },
    });
    listenToRows(this);
  }
}

publish('init.TemplateView', TemplateWidget);
