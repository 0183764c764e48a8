import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { nameInBundle } from '#core/texts/nameInBundle';
import { $ } from '#kit/document/jquery';
import { ownElement } from '#kit/document/ownElement';
import { takeFirstLayout } from '#kit/layouts/openLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Tabs, TabsConfig } from '#workspace/contract/tabs';
import { LayoutContainer } from '../layoutContainer';
import { createLayoutPlace } from '../layoutPlace';

declare global {
  interface VqLib {
    tabLayoutContainer: typeof TabbedLayouts;
  }
}

/** Gives each layout of a workspace a tab, and builds it when the tab opens. */
export class TabbedLayouts extends LayoutContainer {
  declare workspaceTabLayoutObj?: Tabs;

  override initialize(): void {
    workspaceMetadata.setCurrentLayoutObj(this);
    this.createItems();
  }

  createItems(): void {
    const { layouts } = this;
    for (const layout of layouts) {
      const { LD_BUNDLE_KEY, LAYOUT_DISPLAY_NM = '' } = layout;
      layout.LAYOUT_DISPLAY_NM = nameInBundle(LD_BUNDLE_KEY, LAYOUT_DISPLAY_NM);
    }
    // The strip empties its place, and the workspace's element holds more than the strip.
    const place = document.createElement('div');
    this.elem.append(place);
    ownElement(this, place);
    const config: TabsConfig = {
      parent_elem: place,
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

  /** The container is an argument, because the tabs call this as an operation of their own. */
  activateSubWorkspace(layoutId: string, contentItemId: string, container: TabbedLayouts): void {
    const content = container.elem.querySelector<HTMLElement>(
      `[data-item-id="${CSS.escape(contentItemId)}"]`,
    );
    const layout = container.layouts[container.placeOf(layoutId)];
    if (!content || !layout) return;
    const place = createLayoutPlace();
    $(content).empty().append(place);
    container.openLayout(layout, place);
  }

  indexOfLayoutId(layoutId: string): number {
    return this.placeOf(layoutId);
  }

  switchLayout(layoutId: string): void {
    this.workspaceTabLayoutObj?.openItem?.(layoutId);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'TAB_LAYOUT_CONTAINER' }, TabbedLayouts);
vq.lib.tabLayoutContainer = TabbedLayouts;
