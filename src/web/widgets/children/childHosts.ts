import type { Component } from '#core/components/component';
import type { Registration } from '#core/registries/componentMap';
import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { widgetTitle } from '#kit/widgets/widgetTitle';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import { titleBlock } from '../title/titleBlock';
import type { WebViewConfig } from '../viewConfig';
import type { WidgetChildren } from './widgetChildren';

/** The settings of a component that shows the children of a container widget. */
export interface ChildrenConfig extends WebViewConfig {
  multiWidgetManager: WidgetChildren;
}

/** The child's record, which also says whether the child has been built. */
export type Child = ChildWidget & { initialized?: boolean };

declare global {
  interface VqComponents {
    webChildren: Registration<
      { COMP_TYPE: 'MULTI_APP'; LAYOUT: string },
      ChildrenConfig,
      Component
    >;
  }
}

const dataKey = 'mwMD';

export const childrenOf = ({ md }: Pick<ChildrenConfig, 'md'>): Child[] =>
  md.md.CHILD_WIDGETS || [];

export const bundleOf = ({ md, WIDGET_BUNDLE_KEY }: ChildrenConfig): string | undefined =>
  WIDGET_BUNDLE_KEY || md.md.MULTI_WIDGET_MD?.WIDGET_BUNDLE_KEY;

/** Makes the element that holds the children, under the title of the container widget. */
export function createHolder(config: ChildrenConfig, titleId: string): HTMLElement {
  const { WIDGET_ID, WGT_TITLE, WGT_HEADER_IND } = config;
  const id = `MULTI_WGT_CONTAINER_${WIDGET_ID}`;
  const holder = element('div', { id, ITEM_ID: id, class: 'widgetcontainer multWidgetContainer' });
  const title = widgetTitle({ WGT_TITLE, WIDGET_BUNDLE_KEY: bundleOf(config) });
  if (title && WGT_HEADER_IND === 'Y') holder.append(titleBlock(WIDGET_ID, title, titleId));
  return holder;
}

/** Makes the element for a child, and keeps the child's record with it. */
export function createHost(child: Child, attributes = {}): HTMLElement {
  child.initialized = false;
  const host = element('div', attributes);
  $(host).data(dataKey, child);
  return host;
}

export const childIn = (host: Element): Child => $(host).data(dataKey);

/** Builds a child when its element first shows. Later it only tells the child that it shows again. */
export function activateChild(
  { multiWidgetManager, uData }: Pick<ChildrenConfig, 'multiWidgetManager' | 'uData'>,
  host: HTMLElement,
  parent: Component,
  loadingInContainer = true,
): void {
  const child = childIn(host);
  if (child.initialized) {
    multiWidgetManager.appActivateHandler(child);
    return;
  }
  const { WIDGET_ID } = child;
  const loading = { loadingInContainer, parent };
  multiWidgetManager.instantiateApp({ elem: host, WIDGET_ID, uData, ...loading });
  child.initialized = true;
}
