/*
 * Shows the layouts of a workspace as tabs that share one content element. Initializing registers
 * the container as the current layout object, translates the layout names and has the registry
 * create the strip. From then on the strip is in control: for the tab that opens, it calls back
 * with the layout's id and this container, which then builds that layout.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { nameInBundle } from '#core/texts/nameInBundle';
import { ownElement } from '#kit/document/elements/ownElement';
import { $ } from '#kit/document/jquery';
import { takeFirstLayout } from '#kit/layouts/openLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Tabs, TabsConfig } from '#workspace/contract/tabs';
import { LayoutContainer } from '../layoutContainer';
import { createLayoutElement } from '../layoutElement';

declare global {
  interface VqLib {
    tabLayoutContainer: typeof TabbedLayouts;
  }
}

/** Gives each layout of a workspace a tab, and builds it when the tab opens. */
export class TabbedLayouts extends LayoutContainer {
  workspaceTabLayoutObj?: Tabs;

  override initialize(): void {
    workspaceMetadata.setCurrentLayoutObj(this);
    this.createItems();
  }

  createItems(): void {
    const { layouts } = this;
    // The names are written back into the layouts, so this must run before the item list below
    // reads them.
    for (const layout of layouts) {
      const { LD_BUNDLE_KEY, LAYOUT_DISPLAY_NM = '' } = layout;
      layout.LAYOUT_DISPLAY_NM = nameInBundle(LD_BUNDLE_KEY, LAYOUT_DISPLAY_NM);
    }
    // The strip empties its container, and the workspace's element holds more than the strip.
    const container = document.createElement('div');
    this.elem.append(container);
    ownElement(this, container);
    // If no layout is at the index found, `defaultItemId` is undefined and the strip falls back to
    // position 0.
    const config: TabsConfig = {
      parent_elem: container,
      defaultItemId: layouts[takeFirstLayout(layouts, this.uData)]?.LAYOUT_ID,
      activationHandler: this.activateSubWorkspace,
      implementationSubstring: 'subWorkspace_',
      presentation: 1,
      itemList: layouts.map(({ LAYOUT_ID, LAYOUT_DISPLAY_NM = '' }) => ({
        ITEM_ID: LAYOUT_ID,
        ITEM_LABEL: LAYOUT_DISPLAY_NM,
      })),
      parentScope: this,
    };
    const criteria = { COMP_TYPE: 'LAYOUT', LAYOUT_TYPE: 'TAB' } as const;
    this.workspaceTabLayoutObj = VLCR.createInstance(criteria, config) ?? undefined;
  }

  /** The tabs call this as an operation of their own, so the container is an argument. */
  activateSubWorkspace(layoutId: string, contentItemId: string, container: TabbedLayouts): void {
    const content = container.elem.querySelector<HTMLElement>(
      `[data-item-id="${CSS.escape(contentItemId)}"]`,
    );
    const layout = container.layouts[container.indexOf(layoutId)];
    // An id without a layout leaves the content as it was.
    if (!content || !layout) return;
    const element = createLayoutElement();
    // The previous tab's layout is still in the shared element, so it is cleared first.
    $(content).empty().append(element);
    container.openLayout(layout, element);
  }

  indexOfLayoutId(layoutId: string): number {
    return this.indexOf(layoutId);
  }

  switchLayout(layoutId: string): void {
    // A request made before the strip is drawn is kept and decides which tab opens first.
    this.workspaceTabLayoutObj?.openItem?.(layoutId);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'TAB_LAYOUT_CONTAINER' }, TabbedLayouts);
vq.lib.tabLayoutContainer = TabbedLayouts;
