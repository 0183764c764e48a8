/*
 * Shows the children of a container widget behind tabs, with or without a visible strip.
 * `initialize` describes the children to the tab layout from the registry and hands it
 * `activateChildTabWidget`, which clears the content element and builds the chosen child in it.
 * Switching by position or widget id ends in the same method and reuses the content element id
 * stored by the last activation, so it finds no content until the tabs have activated a child.
 * Loading the module registers the class for each of the `layouts`.
 */
import type { AppMVRegistry, WidgetInterface } from '#core/communication/appMVRegistry';
import { Component } from '#core/components/component';
import { needs } from '#core/needs';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { isNumber } from '#core/values/kinds';
import type { Tabs, TabsConfig } from '../contract/tabs';
import type { ChildWidget } from '../widgets/widgetRecords';
import { childLabel } from './childLabel';
import { explainCutLabels } from './cutLabels';
import { MultiApp, type MultiAppConfiguration } from './multiApp';

const layouts = ['TAB', 'CARD', 'INDEXED', 'SWITCH'];
const layoutsWithoutStrip = ['CARD', 'SWITCH'];

/** Shows one child of a container widget at a time. Each child is built only when it is shown. */
export class TabContainer extends Component implements WidgetInterface {
  commManager?: AppMVRegistry;
  parentElem?: Element;
  declare configData: MultiAppConfiguration;
  /** With this type, the tabs call the container's "BEFORE_TAB_CHANGE" handler. */
  declare layoutType: string;
  declare childApps: ChildWidget[];
  declare multiAppTabLayoutObj: Tabs | null;
  /** The id of the element that shows the active child. */
  declare childAppContDataItemId: string;

  override construct(config: MultiAppConfiguration): void {
    const { parentElem, layout, CHILD_WIDGETS } = config;
    super.construct({
      parentElem,
      configData: config,
      layoutType: layout,
      childApps: CHILD_WIDGETS,
    });
  }

  override initialize(): void {
    this.getMultiAppLayout();
  }

  getMultiAppLayout(): void {
    const { WIDGET_ID, defaultActiveTab } = this.configData;
    // The items keep the order of `childApps`, because an activation later uses the position as an
    // index into that array. 'CARD' gives no strip, 'INDEXED' a strip with vertical tabs, and
    // 'TAB' a strip without them.
    const config: TabsConfig = {
      parent_elem: this.parentElem,
      tabStrip_req: !layoutsWithoutStrip.includes(this.layoutType),
      verticalTab: this.layoutType === 'INDEXED',
      defaultActiveTab: isNumber(defaultActiveTab) ? defaultActiveTab : 0,
      activationHandler: this.activateChildTabWidget,
      implementationSubstring: `childApp_${WIDGET_ID}`,
      presentation: false,
      activeClass: 'active1',
      itemList: this.childApps.map((child) => ({
        ITEM_ID: child.WIDGET_ID,
        ITEM_LABEL: childLabel(child),
      })),
      parentScope: this,
    };
    this.multiAppTabLayoutObj = VLCR.createInstance(
      { COMP_TYPE: 'LAYOUT', LAYOUT_TYPE: 'TAB' },
      config,
    );
  }

  /** The tabs call this as an operation of their own, so the container is an argument. */
  activateChildTabWidget(
    _widgetId: string,
    contentItemId: string,
    container: TabContainer,
    position: number | string,
  ): void {
    // The position may come as text, so '2' and 2 pick the same child. One that is out of range
    // gives undefined and ends the method below.
    const child = container.childApps[Number(position)];
    const content = container.parentElem?.querySelector(
      `div[data-item-id="${CSS.escape(contentItemId)}"]`,
    );
    // Stored before the check, so that a later switch knows the element even if this activation
    // builds nothing.
    container.childAppContDataItemId = contentItemId;
    if (!child || !content) return;
    // `children` is a live collection, so the loop runs over a copy. Otherwise each removal would
    // shift the rest and skip an element.
    for (const earlier of [...content.children]) needs.removeElement(earlier);
    const { parentId, parentPortlet, WIDGET_ID } = container.configData;
    const elem = document.createElement('div');
    elem.id = `${parentId}${position}`;
    elem.setAttribute('data-widgetid', child.WIDGET_ID);
    content.replaceChildren(elem);
    explainCutLabels();
    if (!vq.lib.app) return;
    const appConfig = { elem, parentPortlet, parentAppId: WIDGET_ID, PORTLET_REQ: false };
    // The child's own fields win over those of `appConfig`, and `POSITION` wins over both.
    new vq.lib.app({ ...appConfig, ...child, POSITION: Number(position) });
  }

  /** Does not change which tab is marked as active. */
  switchMultiAppTab(position: number): void {
    const child = this.childApps[position];
    if (!child) return;
    this.activateChildTabWidget(child.WIDGET_ID, this.childAppContDataItemId, this, position);
  }

  /**
   * The first child with the id counts. Position 0 is valid, so callers must compare with
   * undefined and not test for truth.
   */
  findIndexOfChild(widgetId: string): number | undefined {
    const position = this.childApps.findIndex(({ WIDGET_ID }) => WIDGET_ID === widgetId);
    return position < 0 ? undefined : position;
  }

  activateChildWidget(widgetId: string): void {
    const position = this.findIndexOfChild(widgetId);
    if (position !== undefined) this.switchMultiAppTab(position);
  }

  setTitle(title?: string): void {
    if (!title) return;
    // For the widget id 'W5' this selects the spans inside '.W5_tabItem', and the counters in the
    // tabs keep their text.
    const tabs = `.${CSS.escape(`${this.configData.WIDGET_ID}_tabItem`)}`;
    for (const label of document.querySelectorAll(`${tabs} span:not(.tabs-count)`))
      label.textContent = title;
  }
}

for (const LAYOUT of layouts) VLCR.registerCmp({ COMP_TYPE: 'MULTI_APP', LAYOUT }, TabContainer);
Object.assign(MultiApp, { tab: TabContainer });
