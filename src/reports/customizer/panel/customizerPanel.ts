/*
 * Shows the customizer over a chart, sends what the user chose to the server and redraws the chart
 * with the answer. The elements of a panel outlive the object that built them: closing hides them,
 * and a later object finds them again by the base id. Apply reads the three tabs, save sends them,
 * and showAnswer keeps the settings, closes the panel and passes the data on. The tabs build their
 * contents through registered handlers when they are first chosen. When the chart ends, the panel
 * is destroyed with it.
 */
import { Component } from '#core/components/component';
import { showErrorDialog } from '#core/dialogs/dialog';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { VGH } from '#core/registries/globalHandlers';
import { vq } from '#core/root';
import { listValueIn } from '#core/store/listAnswer';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import type { ChartData } from '#kit/charts/chartConfig';
import { type CustomizableChart, chartViewOf } from '#kit/charts/chartViews';
import { listen, pageOwner } from '#kit/document/listen';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import type { ToolConfiguration } from '#workspace/contract/widgetFrame';
import { axisFaults } from '../axisTab/axisMapping';
import { followChartType, readAxisRows } from '../axisTab/axisTab';
import { markBoxes } from '../columns/boxes';
import { baseIdOf, type Configuration, type ContainerId, containerIds } from '../configuration';
import { draw, panelOf, partOf } from '../elements';
import { readFilterRows } from '../filterTab/filterTab';
import { readPivotFields } from '../pivotTab/pivotTab';
import { forgetSettings, keepSettings } from '../state';
import { type Customization, customizeFields, writeBack } from './customization';
import { standOnTop } from './standOnTop';
import './customizerPanel.css';

const tabClass = 'chartCustomizeTool-tabSwitchPanel-options';

/**
 * Lets the user filter, sort, map and pivot a chart. Each opening makes a new object, but only the first builds the
 * panel.
 */
export class CustomizerPanel extends Component {
  /**
   * Only declared, because the base class receives the value. A real field could reset it after
   * super returns.
   */
  declare config: Configuration;
  /** The settings that were applied last. Answers to earlier ones are ignored. */
  private applied?: Customization;

  /**
   * The base id is written into the given object itself. When the elements already exist, a new
   * object only has to show them.
   */
  constructor(given: ToolConfiguration) {
    super({ config: Object.assign(given, { baseId: baseIdOf(given) }) });
    const { config } = this;
    if (!this.chart) LOGGER.info(`There is no chart view ${config.baseId} to customize.`);
    else if (VGH.executeHandler('afterCustomizerLoad', config)) this.constructBasePanel(config);
    else this.open();
  }

  /** If a window shows the same widget, the panel changes the chart in that window. */
  private get chart(): CustomizableChart {
    // Looked up at each use, since the view for a base id can change. The cast hides a missing
    // view, so the constructor checks for one first.
    return chartViewOf(this.config.baseId) as CustomizableChart;
  }

  /**
   * The order counts. The empty lists must exist before a tab is built, and the mask must be in
   * the document before open looks for it by id. The listeners stay bound to this object, so Apply
   * runs here even when a later object opened the panel.
   */
  constructBasePanel(config: Configuration): void {
    const { filter, axis, pivot } = containerIds;
    config.draggedColumns = { [filter]: [], [axis]: [], [pivot]: [] };
    const title = frameworkText('TOOL_TIPS_CUSTOMIZE', 'Customise');
    const mask = draw('customizer/panel.vqtpl', { baseId: config.baseId, title });
    const onTap = (selector: string, react: (control: HTMLElement) => void) =>
      listen(pageOwner, mask, 'click', selector, ({ currentTarget }) => react(currentTarget));
    onTap(`.${tabClass}`, (tab) => this.chooseTab(tab));
    onTap('[data-item-id="customizer-apply"]', () => this.apply());
    onTap('[data-item-id="customizer-close"]', () => this.close());
    mask.appendTo(document.body);
    // Without this the mask and the settings would stay after the chart has gone.
    this.chart.own(() => this.destroyPanel(this));
    VGH.executeHandler('afterBasePanelConstruction', [config, this]);
    this.open();
    this.chooseTab(mask.find(`.${tabClass}`)[0] as HTMLElement);
  }

  getCustomizerPanel(config: ToolConfiguration): HTMLElement | undefined {
    return panelOf({ baseId: baseIdOf(config) })[0];
  }

  save(panel: CustomizerPanel = this): void {
    const { config, chart } = panel;
    const chosen = {
      columns: readFilterRows(config),
      axes: readAxisRows(config),
      pivot: readPivotFields(config),
    };
    // The object itself identifies the request. After two quick taps on Apply, the first answer
    // carries an object that is no longer the applied one, and is dropped.
    panel.applied = chosen;
    vq.ajax({
      params: { ...chart.generateParams(), ...customizeFields(chart.config, chosen) },
      mustHave: 'response',
      success(answer) {
        if (panel.applied !== chosen || chart.hasEnded) return;
        panel.showAnswer(chart, chosen, listValueIn(answer) as ChartData);
      },
    });
  }

  /**
   * Clearing the applied settings makes answers that are still on their way count as outdated.
   */
  destroyPanel(panel: CustomizerPanel = this): void {
    panel.applied = undefined;
    forgetSettings(panel.config.baseId);
    partOf(panel.config, '_mask').remove();
  }

  removeActiveMark({ config }: CustomizerPanel = this): void {
    // Setting the whole class attribute also removes 'active' from whichever tab had it.
    partOf(config, '_tabsCont').children().attr({ class: tabClass, 'aria-selected': 'false' });
  }

  /** Shows the tab's container, or returns true if it has not been built yet. */
  tabSwitchHandler({ config }: CustomizerPanel, tab: HTMLElement): true | undefined {
    // An empty result means that the container doesn't exist, and the caller then builds it.
    return partOf(config, `_${tab.id}-Container`).show().length === 0 || undefined;
  }

  hideContainer({ config }: CustomizerPanel = this): void {
    partOf(config, '_dropBoxCont')
      .children(':not(.chartCustomizeTool-right-tabSwitchPanel)')
      .hide();
  }

  /**
   * All containers are hidden before the chosen one is shown or built. For Tab-1 the container is
   * _Tab-1-Container and the handler activate-Tab-1, which runs only the first time. The container
   * id is set before that, because the handler and markBoxes get nothing but the configuration.
   */
  private chooseTab(tab: HTMLElement): void {
    const { config } = this;
    this.removeActiveMark(this);
    tab.classList.add('active');
    tab.ariaSelected = 'true';
    this.hideContainer(this);
    config.containerId = `_${tab.id}-Container` as ContainerId;
    if (this.tabSwitchHandler(this, tab)) VGH.executeHandler(`activate-${tab.id}`, config);
    markBoxes(config);
  }

  private apply(): void {
    const { config, chart } = this;
    // If the axis tab was never chosen it has no container, and there is no mapping to check.
    const hasAxisTab = partOf(config, containerIds.axis).length > 0;
    const message = hasAxisTab && axisFaults(chart.config, readAxisRows(config));
    if (!message) this.save(this);
    else
      showErrorDialog(
        frameworkText('LBL_CHECK_CONFIGURATION', 'Check your configuration'),
        message,
      );
  }

  private showAnswer(chart: CustomizableChart, chosen: Customization, data: ChartData): void {
    // An empty answer leaves the panel open with its rows, so the user can change them and apply
    // again.
    if (isEmpty(data)) {
      LOGGER.error('Reply from server had nothing in it!');
      return;
    }
    keepSettings(this.config.baseId, chosen.columns);
    this.close();
    chart.showData(writeBack(chart.config, chosen.axes, data));
  }

  private open(): void {
    const { config, chart } = this;
    const [mask] = partOf(config, '_mask');
    // The user may have tapped the tool again while the module was loading.
    if (!mask || mask.style.display === 'block') return;
    // On a wide screen the panel stands over the middle of the chart.
    const { x, y, width, height } = chart.config.mvConf.el.getBoundingClientRect();
    // For a chart at x 100 that is 400 wide, this gives 300px.
    mask.style.setProperty('--chart-x', `${x + width / 2}px`);
    mask.style.setProperty('--chart-y', `${y + height / 2}px`);
    panelOf(config).add(mask).css('display', 'block');
    const close = () => this.close();
    openWindow(mask, { onEscape: close, onBackKey: close, attach: () => standOnTop(mask) });
    // Meanwhile the user may have changed the chart's type.
    followChartType(config);
  }

  private close(): void {
    const [mask] = partOf(this.config, '_mask');
    if (!mask) return;
    closeWindow(mask);
    panelOf(this.config).add(mask).css('display', 'none');
  }
}

// The class can be reached by its global name as well as through the component registry.
Object.assign(globalThis, { customizationBasePanel: CustomizerPanel });
VLCR.registerCmp({ compName: 'customizationBasePanel' }, CustomizerPanel);
VGH.registerHandler('activateChartCosmetics', () => {});
