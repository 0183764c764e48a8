/*
 * Loads the records of a widget and shows them as an org chart, below a search panel if the view
 * has a column to search in. The view builds both parts during its setup and then sends the first
 * request. An answer goes to `take`, which reads it, ends a search in the old chart, and draws the
 * records or a text that there are none. Clicks go the other way: the chart calls the functions
 * given to it, and these raise events on the surrounding widget. A failed request or an unreadable
 * answer leaves the drawn chart in place.
 */
import { showDialog } from '#core/dialogs/dialog';
import { systemErrorText } from '#core/dialogs/errorWindow';
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { readListAnswer } from '#core/store/listAnswer';
import { frameworkText } from '#core/texts/frameworkText';
import { decode } from '#core/values/encoding';
import { isString } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { visibleColumns } from '#kit/views/hierarchy';
import { noDataText } from '#kit/views/viewTexts';
import { desktopRequests } from '#kit/widgets/requests/desktopRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { registerType } from '../../toolkit/base/component';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import type { MultiView } from '../../widgets/multiView/multiViewTypes';
import { RecordRequest } from '../records/recordRequest';
import { requestSource } from '../records/requestSource';
import { registerView } from '../registerView';
import type { DesktopView, ViewSettings } from '../view';
import { type NodeData, type NodeFormatter, type NodeRecord, valueIn } from './nodes/orgNode';
import { OrgChart } from './orgChart';
import { OrgSearch } from './orgSearch';
import './orgView.css';

const timeLimit = 300_000;
/** The chart leaves this much of the widget's height to the toolbar, or to the edge. */
const room = { toolbar: 27, edge: 5 };

/**
 * Takes the ids of the columns with exactly 'Y' as their filter mark. A view without a column list
 * gives an empty result, and then no search panel is built.
 */
const searchableColumns = ({ FLD_COLUMN_LIST }: ViewMetadata): string[] =>
  (FLD_COLUMN_LIST || [])
    .filter(({ FLD_FILTER_ENABLE_IND }) => FLD_FILTER_ENABLE_IND === 'Y')
    .map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID);

/** Shows the records of a widget as an org chart, with a search above it. */
export class OrgView extends Panel implements DesktopView {
  declare widgetId: string;
  declare viewConf: ViewSettings['viewConf'];
  declare mvConf: MultiView;
  declare mvh: ViewSettings['mvh'];
  /**
   * Follows the last answer that could be read: true with records, false without. An unreadable
   * answer does not change it.
   */
  declare isOrgAvail: boolean;
  /** Is missing where the view has no column to search in. */
  search?: OrgSearch;
  declare chart: OrgChart;
  /**
   * All loads of the view go through this one object, so that a newer load can replace one still
   * under way.
   */
  declare private loading: RecordRequest;

  constructor(settings: ViewSettings) {
    super(settings as object);
  }

  /**
   * The look is spread last, so settings from outside cannot change it.
   */
  protected override derive(settings: object): object {
    const look = { cls: 'vq-org-view', header: false, layout: 'pile' };
    return { ...super.derive(settings), ...look };
  }

  override initComponent(): void {
    this.isOrgAvail = false;
    // The functions run later. They may name the chart, although it is created only further down.
    this.loading = new RecordRequest(
      this,
      () => this.reloadOrgData(),
      () => this.chart.body,
    );
    const { mvConf, mvh, viewMd } = this;
    const raise = (event: string) => (data: NodeData) => mvConf.raiseEvent(event, data);
    const searchingKeys = searchableColumns(viewMd);
    const chart = new OrgChart({
      cls: 'vq-org-chart-panel',
      nodeClick: raise(VWEC.NODE_CLICK),
      flowClick: raise(VWEC.FLOW_CLICK),
      contextclick: raise(VWEC.NODE_CONTEXT_CLICK),
      nodeRenderer: (...node) => this.drawNode(...node),
    });
    this.chart = chart;
    if (searchingKeys.length > 0) this.search = new OrgSearch({ searchingKeys, chart });
    this.items = this.search ? [this.search, chart] : [chart];
    // Must follow the creation of the search, because the height depends on whether there is one.
    // A missing height becomes NaN, which sets nothing.
    this.setChartHeight(Number(mvConf.height));
    super.initComponent();
    // Comes last, since the answer needs the chart. The first load asks with the system id of the
    // view; a reload uses `VIEW_ID`.
    this.draw(mvh.vmd?.VIEW_MD?.SYSTEM_VIEW_ID, mvConf.itemId);
  }

  /**
   * Returns before the answer is there. The widget and view ids stand after the spread, so they
   * win over entries of the same name from `requestSource`.
   */
  draw(VIEW_ID: string | undefined, WIDGET_ID: string): void {
    this.loading.send({
      params: viewRequest(desktopRequests.orgChart, {
        ...requestSource(this),
        widgetId: WIDGET_ID,
        viewMd: { VIEW_ID },
      }),
      timeout: timeLimit,
      take: ({ responseText }) => this.take(responseText),
      // The page has told the user, who keeps the chart that was there.
      fail: () => LOGGER.error(`The org chart of ${WIDGET_ID} has not come.`),
    });
  }

  /**
   * The search is cleared right away, while the old chart stays on show until the answer arrives.
   */
  reloadOrgData(): void {
    this.search?.clear();
    this.draw(this.viewMd.VIEW_ID, this.widgetId);
  }

  updateHeight(height: number): void {
    this.setHeight(height);
    this.setChartHeight(height);
  }

  isOrgAvailable(): boolean {
    return this.isOrgAvail;
  }

  setOrgAvailable(isAvailable = true): void {
    this.isOrgAvail = isAvailable;
  }

  /** The server makes documents of what stands in this element. */
  getChartcmpId(): string {
    return this.chart.getComponentId();
  }

  private get viewMd(): ViewMetadata {
    return this.viewConf.VIEW_MD ?? {};
  }

  /** A widget without a height of its own is as high as its chart. */
  private setChartHeight(height: number): void {
    // A height of 400 gives the chart 373 below a search and 395 without one. Zero or NaN leaves
    // its height alone.
    if (height > 0) this.chart.setHeight(height - (this.search ? room.toolbar : room.edge));
  }

  /** Business code may draw the nodes. Else each shows the values of the visible columns, one a line. */
  private drawNode(...node: Parameters<NodeFormatter>): string {
    // Several listeners may answer. The first text among their results is used, and other kinds of
    // result are ignored.
    const markup = this.mvConf.raiseEvent(VWEC.ORG_TEMPLATE_INITIALIZER, ...node).find(isString);
    const columns = visibleColumns(this.viewMd);
    // Column values are encoded, since the result is read as markup. A text from business code is
    // returned as it came.
    return markup ?? columns.map((column) => htmlEncode(valueIn(node[0], column))).join('\n');
  }

  private take(text: string): void {
    let records: NodeRecord[];
    try {
      // Reading comes before any change, so an answer that fails here leaves the chart, the search
      // and `isOrgAvail` untouched.
      ({ records } = readListAnswer<NodeRecord>(decode(text)));
    } catch {
      const message = frameworkText('ERR_SORRY_MSG_FOR_FAIL', systemErrorText());
      showDialog({ dialogType: 'MESSAGE', title: 'MESSAGE', message });
      return;
    }
    // Needed although a reload clears the search too: the user may have searched the old chart
    // while the request was under way.
    this.search?.startAnew();
    if (records.length > 0) this.chart.drawChart(records);
    else this.chart.showText(noDataText(this.viewMd));
    this.setOrgAvailable(records.length > 0);
    this.doLayout();
  }
}

// Importing this module makes the view known: as a component type, as the view for 'ORG', and
// under a public name for scripts.
registerType('org-view', OrgView);
registerView('ORG', OrgView);
publish('vq.chartcomponent.OrgView', OrgView);
