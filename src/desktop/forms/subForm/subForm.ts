import { publish } from '#core/registries/publish';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { formPanelType } from '#forms/definitions/typeMap';
import { startSubFormListener } from '#forms/manager/subFormListeners';
import { titleOf } from '#forms/values/texts/labels';
import { registerType } from '../../toolkit/base/component';
import '../../toolkit/forms/tableFormLayout';
import { Panel } from '../../toolkit/panel/panel';
import { childItems } from '../items/childItems';
import { formItem } from '../items/formItem';
import { numberOf } from '../items/itemSettings';
import { labelWidthOf } from '../items/labelWidth';

/** Draws the items of a form, or of one that stands inside another. */
export class LazzyFormPanel extends formItem(Panel) {
  declare labelAlign?: string;

  /** The window or frame around a whole form has the form's title already. */
  override settingsOf(item: ItemConfig) {
    const isWholeForm = item.formId === item.manager.formId;
    const title = isWholeForm ? undefined : titleOf(item);
    return {
      ...super.settingsOf(item),
      name: item.formInd === 'Y' ? item.formId : item.itemId,
      hidden: !isWholeForm && item.visibleInd === 'N',
      title,
      bodyStyle: title && 'padding-block-start: var(--space-2)',
      layout: 'tableform',
      layoutConfig: { columns: numberOf(item.totalColumns) ?? 1 },
      labelWidth: labelWidthOf(item),
      drawAll: true,
      items: childItems(item),
    };
  }

  override initComponent(): void {
    super.initComponent();
    startSubFormListener(this.manager, this);
  }
}

registerType(formPanelType, LazzyFormPanel);
publish('varnel.formElement.LazzyFormPanel', LazzyFormPanel);
