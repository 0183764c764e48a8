/*
 * Builds a strip of tabs with one panel for each child and leaves the switching to the tessaline
 * plugin. The plugin reports a switch through handleTabSelection, which finds the panel of the tab
 * and passes it to the handler for showing or hiding. A child is built when its panel is first
 * selected and keeps its contents from then on. Scripts switch through tabActiveById, which the
 * plugin sets on this component.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { id } from '#core/values/ids';
import { isEmpty } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { ownElement } from '#kit/document/elements/ownElement';
import { $ } from '#kit/document/jquery';
import { widgetTitle } from '#kit/widgets/widgetTitle';
import { childLabel } from '#workspace/multiApp/childLabel';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import '../app/widgetApp';
import {
  activateChild,
  bundleOf,
  type Child,
  type ChildrenConfig,
  childIn,
  childrenOf,
  createHolder,
  createHost,
} from './childHosts';
import './tessaline';
import type { TabsEvent } from './tessaline';
import type { WidgetChildren } from './widgetChildren';

/** Shows the children of a container widget under a strip of tabs. */
export class ChildrenInTabs extends Component {
  declare elem: HTMLElement;
  declare md: WidgetMetadata;
  uData?: ChildrenConfig['uData'];
  declare multiWidgetManager: WidgetChildren;
  declare tabCont: HTMLElement;
  declare tabULList: HTMLElement;
  /** The tabs hand this over when they are ready. */
  tabActiveById?: (index: number) => void;
  private bundleKey?: string;

  override initialize(config: ChildrenConfig): void {
    // createTab needs the key for the titles, so it is set before the tabs are made.
    this.bundleKey = bundleOf(config);
    this.tabCont = createHolder(config, 'page-title');
    this.tabULList = element('ul', { class: 'resp-tabs-list' });
    this.tabCont.append(this.tabULList);
    config.elem.append(this.tabCont);
    ownElement(this, config.elem);
    this.createTabItems(config.md);
  }

  createTabItems(md: WidgetMetadata): void {
    const children = childrenOf({ md });
    // With no children, one app without a widget id starts in the container's own element. No
    // plugin runs then, so tabActiveById stays unset.
    if (children.length === 0) {
      const { elem, uData } = this;
      const settings = { elemId: id(), elem, layoutScope: this, uData, loadingInContainer: true };
      this.multiWidgetManager.instantiateApp(settings);
      return;
    }
    const panels = children.map((child, index) =>
      createHost(child, { 'tab-index': index, ITEM_ID: child.WIDGET_ID, class: 'web-widget' }),
    );
    // Tabs and panels come from the same list in the same order, because the plugin pairs them by
    // position.
    this.tabULList.append(...children.map((child) => this.createTab(child)));
    this.tabCont.append(element('div', { class: 'resp-tabs-container' }, ...panels));
    $(this.tabCont).tessaline({
      closed: 'accordion',
      activate: this.handleTabSelection,
      deactivate: this.handleTabSelection,
      scope: this,
    });
    // The plugin opens the first tab without an event, so its child has to be built from here.
    this.tabSelectionHandler(panels[0] as HTMLElement);
  }

  /** A child without a name shows the title of its view. */
  private createTab(child: Child): HTMLElement {
    const WGT_TITLE = child.WIDGET_DISPLAY_NM || childLabel(child);
    const title = widgetTitle({ WGT_TITLE, WIDGET_BUNDLE_KEY: this.bundleKey });
    return element('li', { title }, title);
  }

  /** Runs with the tab as `this`, so the event brings the container. */
  handleTabSelection({ type, target, currentTarget, scope }: TabsEvent): void {
    const container = scope as ChildrenInTabs;
    const itemId = target.getAttribute('aria-controls');
    // Looks at direct children only: nested tabs number their panels from tab_item-0 as well, and
    // a deeper search could find one of theirs.
    const [panel] = $(currentTarget)
      .children('.resp-tabs-container')
      .children(`[aria-labelledby="${itemId}"]`)
      .get();
    if (!panel) return;
    // The plugin reports the tab that was left before the one that opens, so the old child hears
    // first.
    if (type === 'tabactivate') container.tabSelectionHandler(panel);
    else container.tabDeSelectionHandler(panel);
  }

  tabSelectionHandler(panel: HTMLElement): void {
    activateChild(this, panel, this);
  }

  tabDeSelectionHandler(panel: HTMLElement): void {
    this.multiWidgetManager.appDeactivateHandler(childIn(panel));
  }

  /** Tabs keep what the user has typed, whatever the second argument says. */
  setActiveCardByIndex(index: number, _repaint?: unknown): void {
    // Index 0 does not count as empty, so the first tab can be reached. An index without a tab, or
    // that of the open tab, changes nothing.
    if (!isEmpty(index)) this.tabActiveById?.(index);
  }

  /** Tabs are activated by their position only. */
  setActiveCardByItemId(_itemId: string, _repaint?: unknown): void {}
}

for (const LAYOUT of ['TAB', 'INDEXED']) {
  VLCR.registerCmp({ COMP_TYPE: 'MULTI_APP', LAYOUT }, ChildrenInTabs);
}
publish('vq.lib.app.multiapptab', ChildrenInTabs);
