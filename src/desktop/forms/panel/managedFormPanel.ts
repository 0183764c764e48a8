import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { ItemConfig, ProcessedForm } from '#forms/contract/itemConfig';
import type { FormManager } from '#forms/manager/formManager';
import { registerType } from '../../toolkit/base/component';
import type { Item } from '../../toolkit/base/container';
import type { FieldLabelSettings } from '../../toolkit/forms/formLayout';
import { FormPanel } from '../../toolkit/forms/formPanel';
import { Panel } from '../../toolkit/panel/panel';
import '../../toolkit/layouts/flowLayouts';
import '../../fields/logo/logo';
import '../subForm/subForm';
import './managedFormPanel.css';

/** Returns the logo. A form that is added at the top is inserted below it, and recognises it by `defaultPath`. */
function logoOf({ formLogo, formData }: ProcessedForm): Item[] {
  if (!formLogo?.trim()) {
    LOGGER.info('Empty image URL in form level');
    return [];
  }
  const { formId, manager, model, screenView } = formData;
  const services = { formId, manager, model, screenView };
  return [
    new Panel({
      cls: 'vq-form-logo',
      items: { ...services, xtype: 'wux-logo', visibleInd: 'Y', defaultPath: formLogo },
    }),
  ];
}

/** The panel of a whole form. All components in it find the form by searching for this panel. */
export class ManagedFormPanel extends FormPanel {
  declare scope: FormManager;
  declare formData: ItemConfig;
  bundleKey?: string;
  labelAlignType?: string;
  labelAlign?: FieldLabelSettings['labelAlign'];
  /** The id of the field that last had the focus. */
  lastFocussedField?: string;

  constructor(form: ProcessedForm) {
    super(form as object);
  }

  protected override derive(form: ProcessedForm): object {
    const { formData, scope } = form;
    return {
      labelAlignType: formData.labelAlignType,
      labelAlign: formData.labelAlign,
      layout: 'anchor',
      bodyStyle: scope?.additionalConfig?.formPanelCls ?? 'padding: 10px',
      items: [...logoOf(form), { ...formData }],
    };
  }

  getItem(_index: 0): this {
    return this;
  }
}

registerType('wux-formpanel', ManagedFormPanel);
publish('varnel.lib.FormPanel', ManagedFormPanel);
VLCR.registerCmp({ COMP_TYPE: 'FORM_PANEL' }, ManagedFormPanel);
