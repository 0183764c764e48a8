/*
 * Creates the element of a layout, announces the layout as the current one and takes in the
 * element of the portal it has made. The id becomes current before the portal is created, the
 * object only afterwards, so code that runs during that creation can't yet find this container as
 * the current layout.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { element } from '#kit/document/element';
import { endWith } from '#kit/document/elements/endWith';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LoadedLayout, LoadedLayoutConfig, Portal } from '#workspace/contract/containers';
import type { LayoutManager } from '#workspace/managers/layoutManager';

/** Holds one layout of a workspace, and makes the portal that arranges its widgets. */
export class LayoutContainer extends Component implements LoadedLayout {
  declare layoutManager: LayoutManager;
  declare workspaceID: string;
  declare layoutId: string;
  layoutType?: string;
  declare portal: Portal | null;
  declare itemId: string;
  declare private element: HTMLElement;

  override initialize({ proportion }: LoadedLayoutConfig): void {
    this.itemId = `${this.layoutId}_LAYOUT_CONTAINER`;
    this.element = element('div', { id: this.itemId });
    this.element.style.width = '100%';
    this.addItem(this.element);
    endWith(this, this.element);
    workspaceMetadata.setCurrentLayoutId(this.layoutId);
    // STACK is asked for whatever the layoutType: the portal reads that from its parent and works
    // out columns or a carousel itself.
    this.portal = VLCR.createInstance(
      { COMP_TYPE: 'PORTAL', LAYOUT: 'STACK' },
      { parent: this, itemId: 'portal', proportion },
    );
    workspaceMetadata.setCurrentLayoutObj(this);
    // Without a portal the layout stays an empty element.
    if (this.portal) this.element.append(this.portal.getItem(0) as HTMLElement);
  }

  getLayoutContainer(): HTMLElement {
    return this.element;
  }
}

VLCR.registerCmp({ COMP_TYPE: 'PARENT_LAYOUT_CONTAINER' }, LayoutContainer);
publish('vq.lib.layoutContainer', LayoutContainer);
