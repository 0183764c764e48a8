import type { Registration } from '#core/registries/componentMap';
import type { FormContainer, FormContainerConfig } from './container';
import type { ProcessedForm } from './itemConfig';
import type { FormPanel, FormWrapper, WrapperConfig } from './wrapper';

declare global {
  /**
   * The classes that a binding with forms must provide, apart from those of its items in `VFCR`.
   */
  interface VqComponents {
    formWrapper: Registration<{ COMP_TYPE: 'FORM_WRAPPER' }, WrapperConfig, FormWrapper>;
    formPanel: Registration<{ COMP_TYPE: 'FORM_PANEL' }, ProcessedForm, FormPanel>;
    formContainer: Registration<
      { COMP_TYPE: 'FORM_CONTAINER'; LAYOUT: 'APP' | 'WINDOW' },
      FormContainerConfig,
      FormContainer
    >;
  }
}
