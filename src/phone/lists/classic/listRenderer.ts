import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { $ } from '#kit/document/jquery';
import { pageCount } from '#kit/lists/paging';
import { announceFirstDrawing, announceToLaunch } from '#kit/views/viewAnnouncements';
import { drawTemplate } from '../../drawTemplate';
import { ListTemplateView } from '../../views/rowTemplates/listTemplateView';
import { bindContextControls } from '../shared/contextControls';
import type { ColumnMatch, TableDescription } from '../shared/listUtility';
import '../shared/templateFunctions';
import {
  type DeletionCallbacks,
  deleteRows,
  findCells,
  setCell,
  setMatchingCells,
} from './cellOperations';
import { letColumnsMove } from './columns/columnDrag';
import { bindColumnMenu } from './columns/columnMenu';
import { CompactSwitch } from './compactSwitch';
import { fixHeader, fixMarkedHeader } from './fixedHeader';
import { bindHeaderEvents } from './headerEvents';
import { enableKeyNavigation } from './keyNavigation';
import type { ListAnswer, ListView } from './listView';
import { ListEventHandlers } from './rowEvents';
import { bindRowMenus, disableActions } from './rowMenus';
import { bindRowSelection } from './rowSelection';
import { TableContent } from './tableContent';

declare global {
  interface VqLib {
    listRenderer: typeof ListRenderer;
  }
}

/** Turns the answers of the server into a table and keeps it alive. */
export class ListRenderer extends TableContent {
  /** What the template of the table reads. */
  readonly tmplOpts: Fields = {};
  config?: ListAnswer;

  readonly templateClass: ListTemplateView;
  /** Knows the records behind the rows. */
  readonly eventHandler: ListEventHandlers;
  protected readonly compactSwitch: CompactSwitch;

  listHeaderCont?: HTMLElement;
  declare listBodyCont: HTMLElement;

  constructor(config: { scope: ListView }) {
    super(config);
    this.templateClass = new ListTemplateView(this);
    if (this.rowTempUrl) this.templateClass.instantiateBindingHandlers();
    this.eventHandler = new ListEventHandlers(this.ptScope);
    this.compactSwitch = new CompactSwitch(this);
    this.bindHandlers();
  }

  /** Takes an answer of the server. */
  initalizeRenderer(answer: ListAnswer): void {
    const { ALL_RECORDS, ADDITIONAL_DATA, TOTAL_COUNT } = answer.md.response.value;
    this.config = answer;
    this.records = ALL_RECORDS;
    this.additionalData = ADDITIONAL_DATA;
    this.recordsCount = Number(TOTAL_COUNT) || ALL_RECORDS.length;
    this.pages = pageCount(this.recordsCount, this);
    this.keepParams();
    this.drawAgain(Boolean(answer.compactView));
  }

  /** Draws the same records in this layout. */
  drawAgain(compactView: boolean): void {
    this.recordColumnOrder();
    this.compactView = compactView;
    this.ptScope.compactView = compactView;
    this.eventHandler.updateData(this.records);
    this.renderListApp();
  }

  renderListApp(): void {
    const { tmplOpts, compactView, utility } = this;
    this.headerArray = this.getListHead();
    Object.assign(tmplOpts, this.templateOptions());
    utility.registerTemplateFunctions(tmplOpts);
    const file = compactView ? 'listViewMobile.vqtpl' : 'listViewTemplate.vqtpl';
    drawTemplate(file, tmplOpts, (markup) => {
      if (this.parentCont) this.applyTemplate(markup);
    });
  }

  rowOf(rowIndex: unknown): HTMLElement | undefined {
    return ([...this.listBodyCont.children] as HTMLElement[]).find(({ dataset }) =>
      [dataset.gridRowindex, dataset.rowIndex].includes(String(rowIndex)),
    );
  }

  /** Draws one more record below the others. */
  addRow(record: StoreRecord): void {
    const { tmplOpts, listBodyCont: body, eventHandler: dataStore } = this;
    const options = { ...tmplOpts, rows: this.prepareRows([record]) };
    $(body).children('.no-data').remove();
    if (this.rowTempUrl) {
      this.templateClass.renderListBody({ listBodyData: options, dataStore });
      return;
    }
    const file = this.compactView ? 'listCards.vqtpl' : 'listRowTemplate.vqtpl';
    drawTemplate(file, options, (markup) => $(body).append(markup));
  }

  applyTemplate(markup: string): void {
    const place = $(this.parentCont).empty().prop('innerHTML', markup);
    [this.listHeaderCont] = place.find('thead').get();
    this.listBodyCont = place.find('[data-item-id="vq_listBody"]')[0] as HTMLElement;
    this.markSelectedRows();
    if (this.rowTempUrl) {
      const { tmplOpts, eventHandler: dataStore } = this;
      this.createSortInfo();
      this.templateClass.renderListBody({ listBodyData: tmplOpts, dataStore });
      return;
    }
    this.renderColumnTemplates(this.records);
    if (this.compactSwitch.leaveTable()) return;
    this.enliven();
  }

  /** Draws cards when the table has become too wide. */
  compactViewValidationOnload(): void {
    this.compactSwitch.leaveTable();
  }

  /** What only markup gets that stays on the screen. */
  protected enliven(): void {
    const { parentCont: elem, ptScope: view } = this;
    this.createSortInfo();
    const { viewConf, portlet } = view;
    viewConf.raiseEvent(VWEC.AFTER_TEMPLATE_LOAD, { elem });
    announceFirstDrawing(portlet, { viewConf, elem });
    announceToLaunch(viewConf.WIDGET_ID, view);
    if (!this.compactView) {
      letColumnsMove(this);
      if (this.viewType === 'CLASSIC_GRID') fixMarkedHeader(this);
    }
    disableActions(this);
    enableKeyNavigation(this);
  }

  renderColumnTemplates(records: StoreRecord[], previous?: StoreRecord[]): void {
    const columns = this.headerArray.filter(({ FLD_COL_TEMPLATE }) => FLD_COL_TEMPLATE);
    if (columns.length === 0) return;
    const { templateClass, parentCont, headerData } = this;
    templateClass.renderColTemplate(parentCont, columns, records, headerData, previous);
  }

  /** The same records may come in another layout, where the selected ones still are selected. */
  private markSelectedRows(): void {
    this.eventHandler.markRows(this.ptScope.selectedData);
  }

  getCellElement(columnId: string, rowIndex: number | string): HTMLElement[] {
    return findCells(this, columnId, rowIndex);
  }

  updateListAppCellValue(columnId: string, rowIndex: number | string, value: unknown): void {
    setCell(this, columnId, rowIndex, value);
  }

  updateCellValueByColData(
    columnId: string,
    matches: ColumnMatch[],
    value: unknown,
    table?: Partial<TableDescription>,
  ): void {
    setMatchingCells(this, columnId, matches, value, table);
  }

  setFixedHeaderView(position: string, columns: number | string): void {
    fixHeader(this.parentCont, position, columns);
  }

  deleteRowInGrid(records: StoreRecord[], callbacks?: DeletionCallbacks): void {
    deleteRows(this, records, callbacks);
  }

  /** The element of the list stays, so its listeners are bound once. */
  protected bindHandlers(): void {
    bindHeaderEvents(this);
    bindColumnMenu(this);
    bindRowMenus(this);
    bindRowSelection(this);
    bindContextControls(this.parentCont, 'classicList', {
      context: this.context,
      recordAt: (element) => this.eventHandler.recordAround(element),
    });
  }

  end(): void {
    this.compactSwitch.end();
    this.filter.destroy();
    $(this.parentCont).off('.classicList');
  }
}

publish('vq.lib.listRenderer', ListRenderer);
