import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { ownElement } from '#kit/document/elements/ownElement';
import { $ } from '#kit/document/jquery';
import type { ColumnsKind } from '#metadata/holders/workspaces/definitions';
import type { LayoutColumns } from '../../shell/containerTypes';
import {
  activateChild,
  type ChildrenConfig,
  childrenOf,
  createHolder,
  createHost,
} from './childHosts';

/** Shows all children of a container widget at once, in one of the layouts that workspaces have too. */
export class ChildrenInColumns extends Component {
  declare elem: HTMLElement;

  override initialize(config: ChildrenConfig): void {
    const { elem, WIDGET_ID, md } = config;
    const holder = createHolder(config, 'page-title');
    elem.append(holder);
    ownElement(this, elem);
    const columnsConfig = { parent: $(holder), LAYOUT_ID: WIDGET_ID };
    const isInColumns = md.md.MULTI_WIDGET_MD?.LAYOUT === 'TWO-COLUMN';
    const COMP_TYPE: ColumnsKind = isInColumns ? 'TWO-COLUMN' : 'STACK';
    const columns: LayoutColumns | null = VLCR.createInstance({ COMP_TYPE }, columnsConfig);
    for (const child of childrenOf(config)) {
      const host = createHost(child, { class: 'web-widget' });
      columns?.createColComps(child, host);
      // No tab shows the title of the child, so its view does.
      activateChild(config, host, this, false);
    }
  }
}
