import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { VRB } from '#core/texts/resourceBundle';
import { isString } from '#core/values/kinds';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import { registerType } from '../../toolkit/base/component';
import type { Item } from '../../toolkit/base/container';
import { Panel } from '../../toolkit/panel/panel';
import { childItems } from '../items/childItems';
import { formItem } from '../items/formItem';
import { gridSettings } from '../items/gridSettings';

/** Shows items together, and below them what the form's handler adds. */
export class LazzyPanel extends formItem(Panel) {
  override settingsOf(item: ItemConfig) {
    const { plainLbl, displayNmKey, bundleKey, cls, children } = item;
    if (!children?.length) LOGGER.error('No Children configured for ', item.itemId);
    return {
      ...super.settingsOf(item),
      ...gridSettings(item),
      title:
        plainLbl || (displayNmKey && VRB.getBundleValue(bundleKey, `LBL_${displayNmKey}`)) || '',
      cls: cls ?? 'infopanel',
      items: childItems(item),
    };
  }

  override afterRender(): void {
    super.afterRender();
    const added = this.raiseFormEvent(VFEC.EXTERNAL_PLUGIN);
    const isContent = isString(added) || added instanceof Node;
    if (added) this.addExternalComponent(isContent ? { xtype: 'component', html: added } : added);
  }

  /** Takes a component or its settings. */
  addExternalComponent(component: Item): void {
    this.add(component);
    this.doLayout();
  }
}

registerType('wux-lazzypanel', LazzyPanel);
publish('varnel.formElement.LazzyPanel', LazzyPanel);
