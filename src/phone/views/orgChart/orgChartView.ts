/*
 * Turns the loaded hierarchy into chart nodes and hands them to a drawing object that asks back
 * for the arrangement. A value passes from `drawValue` through `prepareOrgChart`, which waits for
 * the node template, to `renderOrgChart`. The first record is the root, and without one the view
 * shows that there is no data. A changed window width goes through a delayed task and may start
 * the same path again from the data already held.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { ListValue } from '#core/store/listAnswer';
import { readListValue } from '#core/store/listAnswer';
import { DelayedTask } from '#core/timers/delayedTask';
import { stringToBoolean } from '#core/values/flags';
import { listen } from '#kit/document/listen';
import type { ChartArrangement } from '#kit/orgChart/orgChart';
import { OrgChartDrawing } from '#kit/orgChart/orgChartDrawing';
import type { HierarchyNode } from '#kit/views/hierarchy';
import { type DrawNode, withNodeTemplate } from '#kit/views/nodeTemplate';
import { type ChartNode, prepareChart } from '#kit/views/orgChartNodes';
import {
  chartDirection,
  type OrgChartSettings,
  readChartSettings,
  verticalDepth,
} from '#kit/views/orgChartSettings';
import { announceDrawing } from '#kit/views/viewAnnouncements';
import { barButtons } from '../barButtons';
import { HierarchyView } from '../hierarchyView';

const resizeWait = 500;

/** Draws a hierarchy of records as an org chart. */
export class OrgChartView extends HierarchyView {
  orgData?: HierarchyNode[];
  declare additionalConfig: OrgChartSettings;
  /** The chart was too wide, so its lower levels are drawn as lists. */
  verticalDepthView?: boolean;
  declare private drawing: OrgChartDrawing;
  declare private windowWidth: number;
  declare private resizeTask: DelayedTask;

  protected override get kind() {
    return 'Org Chart';
  }

  /**
   * Only the first record counts as the root. It is undefined before the first value and for an
   * empty list, and the callers take that as nothing to draw.
   */
  protected override get root() {
    return this.orgData?.[0];
  }

  protected override start(): void {
    const settings = {
      template: 'orgChart.vqtpl',
      chartClass: `orgCahrt-${this.widgetID}`,
      bottomButtons: barButtons,
      // Passed as a function, so that the window width and `verticalDepthView` are read when the
      // drawing asks and not once at the start.
      arrange: () => this.arrange(),
    };
    // Created before the inherited start, so that it is there for any value that this start
    // brings.
    this.drawing = new OrgChartDrawing(this.elem, settings, this);
    super.start();
    this.windowWidth = innerWidth;
    this.resizeTask = new DelayedTask(this.followWidth, this);
    this.own(() => this.resizeTask.cancel());
    listen(this, window, 'resize', () => {
      // A resize that changes only the height, such as when a phone's address bar hides, needs no
      // new chart.
      if (innerWidth === this.windowWidth) return;
      this.windowWidth = innerWidth;
      this.resizeTask.delay(resizeWait);
    });
  }

  /** In a window between a phone's and a desktop's width, the chart is drawn anew only if it no longer fits. */
  private followWidth(): void {
    if (!this.root) return;
    // Both ends belong to the range. At 650 a chart that fits is left alone, while at 499 or 801
    // it is always drawn anew.
    const isBetween = innerWidth >= 500 && innerWidth <= 800;
    if (!isBetween || this.drawing.isTooWide) this.prepareOrgChart();
  }

  protected override drawValue(value: ListValue<HierarchyNode>): void {
    const { records, additionalData } = readListValue(value);
    this.orgData = records;
    // Set before the chart is prepared, since `modifyOrgJson` reads the title from it and
    // `arrange` the direction and depth.
    this.additionalConfig = readChartSettings(additionalData, this.settings.columns);
    if (this.root) this.prepareOrgChart();
    else this.showNoData();
  }

  prepareOrgChart(): void {
    withNodeTemplate(
      this.settings.nodeTemplate,
      this,
      this.whileAlive((draw) => this.renderOrgChart(this.modifyOrgJson(draw))),
    );
  }

  /** Gives all nodes their titles and contents. */
  modifyOrgJson(draw?: DrawNode): ChartNode[] {
    const { columns } = this.settings;
    return prepareChart(this.orgData ?? [], columns, this.additionalConfig.title, draw);
  }

  renderOrgChart([root]: ChartNode[]): void {
    if (!root) return;
    this.drawing.draw(root, () => {
      // True means that the chart was too wide and is drawn once more, so this drawing is not
      // announced.
      if (!this.depthValidationOnload()) announceDrawing(this);
    });
  }

  private arrange(): ChartArrangement {
    const { verticalDepthView: isWide, additionalConfig: settings } = this;
    // For example, a chart marked as too wide in a window of 420 runs from top to bottom and gets
    // a vertical depth for 420. Without the mark, the settings choose the direction and no level
    // becomes a list. A depth of 1 applies unless the settings ask for an expanded chart.
    return {
      direction: isWide && innerWidth < 500 ? 't2b' : chartDirection(settings),
      depth: stringToBoolean(settings.expandIntialy) ? undefined : 1,
      verticalDepth: isWide ? verticalDepth(innerWidth) : undefined,
    };
  }

  /** Draws the chart once more if it is too wide. Returns whether it was. */
  depthValidationOnload(): boolean {
    return this.drawing.fitWidth();
  }

  filterNodes(keyword: string): void {
    this.drawing.filter(keyword);
  }

  clearFilterResult(): void {
    this.drawing.clearFilter();
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'ORG' }, OrgChartView);
publish('vq.view.orgChartView', OrgChartView);
