import { plainText } from '#core/dialogs/plainText';
import { publish } from '#core/registries/publish';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { tabLabelOf } from '#forms/tabs/tabSettings';
import { registerType } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import '../../toolkit/layouts/flowLayouts';
import '../subForm/subForm';

export const tabIdOf = (formId: string): string => `${formId}_INNER_PANEL`;

/** One tab of a form, with the sub-form of that tab. */
export class TabInnerPanel extends Panel {
  declare formId: string;

  constructor(tab: PanelSettings & { formId: string }) {
    super(tab);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), layout: 'anchor', drawAll: true, cls: 'wux-tabinnerpanel' };
  }
}

registerType('wux-tabinnerpanel', TabInnerPanel);
publish('varnel.formElement.TabInnerPanel', TabInnerPanel);

/** The settings of a tab. Its handle shows the form's title, so the form itself has none. */
export const tabSettings = (tab: ItemConfig) => ({
  xtype: 'wux-tabinnerpanel',
  formId: tab.formId,
  itemId: tabIdOf(tab.formId),
  title: plainText(tabLabelOf(tab)),
  items: { ...tab, formTitle: undefined },
});
