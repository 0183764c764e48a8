/*
 * Registers bare versions of the multi-column and tab layouts, which draw named boxes and leave
 * the real content to others. Importing the module is enough to register both. The columns draw
 * only when renderMultiApps hands them their children, whereas the tabs draw and activate a first
 * item in the constructor. Filling a tab is up to the activationHandler in the config.
 */
import { VLCR } from '#core/registries/componentRegistry';
import type {
  ChildColumns,
  ChildColumnsConfig,
  ColumnChildren,
} from '#workspace/contract/containers';
import type { Tabs, TabsConfig } from '#workspace/contract/tabs';
import { drawBox } from './box';

/** Stores its arguments for tests. */
export class BareColumns implements ChildColumns {
  children?: ColumnChildren;

  constructor(readonly config: ChildColumnsConfig) {}

  renderMultiApps(children: ColumnChildren): void {
    this.children = children;
    // Only the position of each proportion counts here, not its value: PARENTID 'A' with two
    // entries gives A_COLUMN_0 and A_COLUMN_1.
    for (const [position] of this.config.proportion.entries()) {
      drawBox(this.config.parentContainer, `${children.PARENTID}_COLUMN_${position}`, 'column');
    }
  }
}

/** A strip with one tab for each item, above one content area. */
export class BareTabs implements Tabs {
  constructor(readonly config: TabsConfig) {
    const { parent_elem, implementationSubstring, itemList } = config;
    const strip = drawBox(parent_elem, implementationSubstring, 'tab-strip');
    for (const [position, { ITEM_ID, ITEM_LABEL }] of itemList.entries()) {
      const tab = drawBox(strip, `${implementationSubstring}_${ITEM_ID}`, 'tab');
      tab.textContent = ITEM_LABEL;
      tab.addEventListener('click', () => this.activate(position));
    }
    const content = drawBox(parent_elem, `${implementationSubstring}_CONTENT`, 'tab-content');
    content.dataset.itemId = content.id;
    // Comes last because the handler receives the id of the content box, which has to exist by
    // then.
    this.activate(Number(config.defaultActiveTab));
  }

  openItem(itemId: string): void {
    this.activate(this.config.itemList.findIndex(({ ITEM_ID }) => ITEM_ID === itemId));
  }

  activate(position: number): void {
    const { implementationSubstring, itemList, parentScope } = this.config;
    // A position without an item, such as the -1 that findIndex gives for an unknown itemId, still
    // reaches the handler, with an empty id.
    const id = itemList[position]?.ITEM_ID ?? '';
    const { activationHandler } = this.config;
    activationHandler(id, `${implementationSubstring}_CONTENT`, parentScope, position);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'MULTI-COLUMN' }, BareColumns);
VLCR.registerCmp({ COMP_TYPE: 'LAYOUT', LAYOUT_TYPE: 'TAB' }, BareTabs);
