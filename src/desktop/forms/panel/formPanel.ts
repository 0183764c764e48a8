import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { ItemConfig, ProcessedForm } from '#forms/contract/itemConfig';
import type { FormManager } from '#forms/manager/formManager';
import { pictureAddress } from '#kit/document/pictureAddress';
import { registerType } from '../../toolkit/base/component';
import type { Item } from '../../toolkit/base/container';
import type { LabelSettings } from '../../toolkit/forms/formLayout';
import { FormPanel as ToolkitFormPanel } from '../../toolkit/forms/formPanel';
import { Panel } from '../../toolkit/panel/panel';
import '../../toolkit/layouts/flowLayouts';
import '../subForm/subForm';
import './formPanel.css';

/** A form that is added at the top comes behind the logo, which it knows by `defaultPath`. */
function logoOf(formLogo?: string): Item[] {
  const src = pictureAddress(formLogo);
  if (!src) return [];
  const picture = Object.assign(document.createElement('img'), { src, alt: '' });
  return [
    new Panel({
      cls: 'vq-form-logo',
      items: { xtype: 'component', html: picture, defaultPath: formLogo },
    }),
  ];
}

/** Holds a whole form. Whatever stands in it finds the form by looking for this panel. */
export class FormPanel extends ToolkitFormPanel {
  declare scope: FormManager;
  declare formData: ItemConfig;
  declare bundleKey?: string;
  declare labelAlignType?: string;
  declare labelAlign?: LabelSettings['labelAlign'];
  /** Is the id of the field that had the focus last. */
  declare lastFocussedField?: string;

  constructor(form: ProcessedForm) {
    super(form as object);
  }

  protected override derive({ formData, formLogo, scope }: ProcessedForm): object {
    return {
      labelAlignType: formData.labelAlignType,
      labelAlign: formData.labelAlign,
      layout: 'anchor',
      bodyStyle: scope?.additionalConfig?.formPanelCls ?? 'padding: 10px',
      items: [...logoOf(formLogo), { ...formData }],
    };
  }

  getItem(_index: 0): this {
    return this;
  }
}

registerType('wux-formpanel', FormPanel);
publish('varnel.lib.FormPanel', FormPanel);
VLCR.registerCmp({ COMP_TYPE: 'FORM_PANEL' }, FormPanel);
