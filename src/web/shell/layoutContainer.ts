import { Component } from '#core/components/component';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { nameInBundle } from '#core/texts/nameInBundle';
import { endWith } from '#kit/document/endWith';
import { $ } from '#kit/document/jquery';
import { takeFirstLayout } from '#kit/layouts/openLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type {
  LayoutDefinition,
  WorkspaceDefinition,
} from '#metadata/holders/workspaces/definitions';
import type { ScreenComponent } from '#metadata/holders/workspaces/running';
import type { LaunchData } from '#workspace/contract/containers';
import type { LayoutManager } from '#workspace/managers/layoutManager';
import { markEntry } from './markEntry';
import type { LayoutColumns } from './places';
import './layoutContainer.css';

/**
 * Shows the layouts of a workspace: all of them below one another if its layout is "STACK", else one at
 * a time under a strip of their names.
 */
export class LayoutContainer extends Component implements ScreenComponent {
  declare itemId?: string;
  declare elem: HTMLElement;
  declare WORKSPACE_ID: string;
  declare wsMD?: WorkspaceDefinition;
  declare uData?: LaunchData;
  declare layoutManager: LayoutManager;
  declare private layouts: LayoutDefinition[];
  declare private strip?: JQuery;
  /** Holds the element of each layout that is on show. */
  declare private places: Map<string, JQuery>;

  override initialize(): void {
    endWith(this, this.elem);
    workspaceMetadata.setCurrentLayoutObj(this);
    this.uData ??= {};
    this.places = new Map();
    this.layouts = workspaceMetadata.getLayoutsForWS(this.WORKSPACE_ID);
    const first = this.layouts[takeFirstLayout(this.layouts, this.uData)];
    if (!first) return;
    if (this.wsMD?.WORKSPACE_LAYOUT === 'STACK') {
      for (const layout of this.layouts) this.addPlace(layout);
      for (const layout of this.layouts) this.build(layout, this.uData);
      workspaceMetadata.setCurrentLayoutId(first.LAYOUT_ID);
    } else {
      if (this.layouts.length > 1) this.drawStrip();
      this.show(first, this.uData);
    }
  }

  indexOfLayoutId(layoutId: string): number {
    return this.layouts.findIndex(({ LAYOUT_ID }) => LAYOUT_ID === layoutId);
  }

  /** Brings a layout on show. What a launch hands over reaches its widgets. */
  switchLayout(layoutId: string, data?: unknown): void {
    const layout = this.layouts[this.indexOfLayoutId(layoutId)];
    if (!layout) {
      LOGGER.error(`The workspace ${this.WORKSPACE_ID} has no layout ${layoutId}.`);
      return;
    }
    const uData = { ...this.uData, ...(data as LaunchData) };
    if (!this.places.has(layoutId)) {
      this.show(layout, uData);
      return;
    }
    // What the user has typed stays, unless there is something new to show.
    if (Object.keys(data ?? {}).length > 0) this.build(layout, uData);
    workspaceMetadata.setCurrentLayoutId(layoutId);
    if (this.places.size > 1) this.places.get(layoutId)?.[0]?.scrollIntoView({ block: 'start' });
  }

  private drawStrip(): void {
    this.strip = $('<nav>', { class: 'vq-web-layouts' }).appendTo(this.elem);
    for (const { LAYOUT_ID, LAYOUT_DISPLAY_NM, LD_BUNDLE_KEY } of this.layouts) {
      const text = nameInBundle(LD_BUNDLE_KEY, LAYOUT_DISPLAY_NM) || LAYOUT_ID;
      $('<button>', { type: 'button', text })
        .attr('ITEM_ID', LAYOUT_ID)
        .on('click', () => this.switchLayout(LAYOUT_ID))
        .appendTo(this.strip);
    }
  }

  private show(layout: LayoutDefinition, uData: LaunchData): void {
    for (const place of this.places.values()) place.remove();
    this.places.clear();
    this.addPlace(layout);
    if (this.strip) markEntry(this.strip, layout.LAYOUT_ID);
    this.build(layout, uData);
  }

  private addPlace({ LAYOUT_ID }: LayoutDefinition): void {
    this.places.set(LAYOUT_ID, $('<div>', { class: 'vq-web-layout' }).appendTo(this.elem));
  }

  /** Builds the columns of a layout, and its widgets into them. */
  private build(
    { LAYOUT_ID, LAYOUT_LAYOUT, LAYOUT_PROPORTION }: LayoutDefinition,
    uData: LaunchData,
  ) {
    const place = this.places.get(LAYOUT_ID)?.empty();
    if (!place) return;
    const { WORKSPACE_ID } = this;
    workspaceMetadata.setCurrentLayoutId(LAYOUT_ID);
    const layoutType: LayoutColumns | null | undefined =
      LAYOUT_LAYOUT &&
      VLCR.createInstance(
        { COMP_TYPE: LAYOUT_LAYOUT },
        { parent: place, LAYOUT_ID, layoutProportion: LAYOUT_PROPORTION },
      );
    const widgets = VLCR.createInstance(
      { CONTAINER_TYPE: 'WIDGET' },
      {
        elem: place,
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
