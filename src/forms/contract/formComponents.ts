import type { Registration } from '#core/registries/componentMap';
import type { FormField, MultiForm } from './field';
import type { ItemConfig } from './itemConfig';

/** The panel of a form or sub-form gets its configuration directly, or as `formData`. */
export type FormPanelConfig = ItemConfig | { formData: ItemConfig };

export type ItemContainerType =
  'wux-fieldset' | 'wux-compositefield' | 'wux-tabpanel' | 'designer-lazzyformpanel';

declare global {
  /**
   * All registrations of `VFCR`. A binding builds these classes itself, so its configurations may
   * need more members than these.
   */
  interface VqFormComponents {
    field: Registration<{ COMP_TYPE: 'FORM_FIELDS'; COMP_NAME: string }, ItemConfig, FormField>;
    baseField: Registration<{ COMP_TYPE: 'FORM_FIELDS'; COMP_NAME?: never }, ItemConfig, FormField>;
    container: Registration<{ COMP_TYPE: ItemContainerType }, ItemConfig, FormField>;
    form: Registration<{ COMP_TYPE: 'wux-lazzyformpanel' }, FormPanelConfig, FormField>;
    multiForm: Registration<{ COMP_TYPE: 'vq-multiform' }, ItemConfig, MultiForm>;
  }
}
