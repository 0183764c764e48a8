/*
 * Builds the layouts of one workspace into host elements, and switches between them. A map holds
 * the hosts that are on the page: all of them with "STACK", otherwise just the one on show.
 * Whether a layout has a host therefore decides if a switch has to replace the page's layout or
 * can stay with it. Each build creates the columns first and then the widgets, which receive those
 * columns and the launch data.
 */
import { Component } from '#core/components/component';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { nameInBundle } from '#core/texts/nameInBundle';
import { endWith } from '#kit/document/elements/endWith';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { takeFirstLayout } from '#kit/layouts/openLayout';
import { leave } from '#kit/leaving/leave';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type {
  LayoutDefinition,
  WorkspaceDefinition,
} from '#metadata/holders/workspaces/definitions';
import type { ScreenComponent } from '#metadata/holders/workspaces/running';
import type { LaunchData } from '#workspace/contract/containers';
import type { LayoutManager } from '#workspace/managers/layoutManager';
import { HashManager } from '../routing/router';
import type { LayoutColumns } from './containerTypes';
import { markEntry } from './markEntry';
import './layoutContainer.css';

/**
 * Shows the layouts of a workspace. With the layout "STACK" they stand one below the other. Otherwise the
 * user chooses one by its name in a strip.
 */
export class LayoutContainer extends Component implements ScreenComponent {
  itemId?: string;
  declare elem: HTMLElement;
  declare WORKSPACE_ID: string;
  wsMD?: WorkspaceDefinition;
  uData?: LaunchData;
  declare layoutManager: LayoutManager;
  declare private layouts: LayoutDefinition[];
  private strip?: JQuery;
  /** The elements of the layouts on the page, by the layouts' ids. */
  declare private hosts: Map<string, JQuery>;

  override initialize(): void {
    endWith(this, this.elem);
    workspaceMetadata.setCurrentLayoutObj(this);
    this.uData ??= {};
    this.hosts = new Map();
    this.layouts = workspaceMetadata.getLayoutsForWS(this.WORKSPACE_ID);
    // Without layouts there is no first one, and the element stays empty.
    const first = this.layouts[takeFirstLayout(this.layouts, this.uData)];
    if (!first) return;
    if (this.wsMD?.WORKSPACE_LAYOUT === 'STACK') {
      // All hosts exist before the first build. If a widget called switchLayout while it is built,
      // a missing host would lead to show, which removes all the others.
      for (const layout of this.layouts) this.addHost(layout);
      for (const layout of this.layouts) this.build(layout, this.uData);
      // Each build makes its own layout the current one, so after CLAIMS_1 and CLAIMS_2 the second
      // would remain current.
      workspaceMetadata.setCurrentLayoutId(first.LAYOUT_ID);
    } else {
      // The strip must exist before show, which marks the entry in it.
      if (this.layouts.length > 1) this.drawStrip();
      this.show(first, this.uData);
    }
  }

  indexOfLayoutId(layoutId: string): number {
    return this.layouts.findIndex(({ LAYOUT_ID }) => LAYOUT_ID === layoutId);
  }

  /** Shows a layout. Its widgets get the data that a launch passes. */
  switchLayout(layoutId: string, data?: unknown): void {
    // An unknown id gives the index -1, and so no layout.
    const layout = this.layouts[this.indexOfLayoutId(layoutId)];
    if (!layout) {
      LOGGER.error(`The workspace ${this.WORKSPACE_ID} has no layout ${layoutId}.`);
      return;
    }
    // Passed data wins over the container's own: { year: '2026' } and { month: '5' } give both.
    // The result is not stored, so the next switch starts from uData again.
    const uData = { ...this.uData, ...(data as LaunchData) };
    const host = this.hosts.get(layoutId);
    if (!host) {
      // The address changes only within the callback, together with the layout, so it keeps naming
      // the old one while the user is still being asked.
      leave(() => {
        HashManager.noteInHash({ WORKSPACE_ID: this.WORKSPACE_ID, LAYOUT_ID: layoutId });
        this.show(layout, uData);
      }, this.elem);
      return;
    }
    const goTo = () => {
      workspaceMetadata.setCurrentLayoutId(layoutId);
      if (this.hosts.size > 1) host[0]?.scrollIntoView({ block: 'start' });
    };
    // Without new data the widgets stay, and so does what the user has typed.
    if (Object.keys(data ?? {}).length === 0) {
      goTo();
      return;
    }
    // Only this host is built anew, so only its entries are at stake, not those of the whole
    // workspace.
    leave(() => {
      this.build(layout, uData);
      goTo();
    }, host[0]);
  }

  private drawStrip(): void {
    this.strip = $('<nav>', { class: 'vq-web-layouts side-scroller' }).appendTo(this.elem);
    for (const { LAYOUT_ID, LAYOUT_DISPLAY_NM, LD_BUNDLE_KEY } of this.layouts) {
      // A layout without a name shows its id. The name is set as text, so tags in it are not read
      // as HTML.
      const text = nameInBundle(LD_BUNDLE_KEY, LAYOUT_DISPLAY_NM) || LAYOUT_ID;
      const button = $('<button>', { type: 'button', text }).attr('ITEM_ID', LAYOUT_ID);
      listen(pageOwner, button.appendTo(this.strip), 'click', () => this.switchLayout(LAYOUT_ID));
    }
  }

  private show(layout: LayoutDefinition, uData: LaunchData): void {
    for (const host of this.hosts.values()) host.remove();
    // A removed host left in the map would make switchLayout believe that its layout is still on
    // show.
    this.hosts.clear();
    this.addHost(layout);
    if (this.strip) markEntry(this.strip, layout.LAYOUT_ID);
    this.build(layout, uData);
  }

  private addHost({ LAYOUT_ID }: LayoutDefinition): void {
    this.hosts.set(LAYOUT_ID, $('<div>', { class: 'vq-web-layout' }).appendTo(this.elem));
  }

  /** Builds the columns of a layout with its widgets. */
  private build(
    { LAYOUT_ID, LAYOUT_LAYOUT, LAYOUT_PROPORTION }: LayoutDefinition,
    uData: LaunchData,
  ) {
    // A second build starts from an empty host, or the old columns and widgets would stand above
    // the new ones.
    const host = this.hosts.get(LAYOUT_ID)?.empty();
    if (!host) return;
    const { WORKSPACE_ID } = this;
    workspaceMetadata.setCurrentLayoutId(LAYOUT_ID);
    const layoutType: LayoutColumns | null | undefined =
      LAYOUT_LAYOUT &&
      VLCR.createInstance(
        { COMP_TYPE: LAYOUT_LAYOUT },
        { parent: host, LAYOUT_ID, layoutProportion: LAYOUT_PROPORTION },
      );
    const widgets = VLCR.createInstance(
      { CONTAINER_TYPE: 'WIDGET' },
      {
        elem: host,
        LAYOUT_ID,
        WORKSPACE_ID,
        layout: LAYOUT_LAYOUT,
        layoutType: layoutType ?? undefined,
        uData,
      },
    );
    if (widgets) this.layoutManager.widgetContainer = widgets;
  }
}

VLCR.registerCmp({ COMP_TYPE: 'PARENT_LAYOUT_CONTAINER' }, LayoutContainer);
publish('vq.lib.layoutContainer', LayoutContainer);
