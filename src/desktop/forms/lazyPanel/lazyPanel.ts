import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { isObject } from '#core/values/kinds';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { childItems } from '#forms/definitions/childItems';
import { VFEC } from '#forms/formEvents';
import { registerType } from '../../toolkit/base/component';
import type { Item } from '../../toolkit/base/container';
import { Panel } from '../../toolkit/panel/panel';
import { formItem } from '../items/formItem';
import { groupTitle } from '../items/groupTitle';
import { itemColumns } from '../items/itemColumns';

/** Settings that business code may also give an item. */
interface PanelItem extends ItemConfig {
  border?: boolean;
  /** The class of the cell around the panel. */
  ctCls?: string;
}

/** Shows items together, and below them the components that the form's handler adds. */
export class LazzyPanel extends formItem(Panel) {
  override settingsOf(item: PanelItem) {
    if (!item.children?.length) LOGGER.error('No Children configured for ', item.itemId);
    return {
      ...super.settingsOf(item),
      ...itemColumns(item),
      title: groupTitle(item),
      cls: item.cls ?? 'infopanel',
      ctCls: item.ctCls ?? 'infopanel-cwrap',
      border: Boolean(item.border),
      collapsible: false,
      items: childItems(item),
    };
  }

  override afterRender(): void {
    super.afterRender();
    const added = this.raiseFormEvent(VFEC.EXTERNAL_PLUGIN);
    if (added instanceof Node) this.addExternalComponent({ xtype: 'component', html: added });
    else if (isObject(added)) this.addExternalComponent(added);
  }

  /** Adds a component, which may be given by its settings. */
  addExternalComponent(component: Item): void {
    this.add(component);
    this.doLayout();
  }

  override onDestroy(): void {
    LOGGER.info('DESTROYING the LAZY  PANEL');
    super.onDestroy();
  }
}

registerType('wux-lazzypanel', LazzyPanel);
publish('varnel.formElement.LazzyPanel', LazzyPanel);
