import type { Feature } from '../../core/feature';
import { contactForm } from './contactForm';
import { dateFilterForm } from './dateFilterForm';
import { additionalData, containerMetadata, filteredOptions, formDefinitions } from './definitions';
import { mailAddress, mailContainer, mailForm } from './mailForm';
import { rowContainer } from './rowContainer';
import { submitContainers, submitForms } from './submitSteps';
import texts from './texts.json';

/** Serves the forms and containers of all features, and declares the framework's own. */
export const forms: Feature = {
  forms: [...submitForms, mailForm, dateFilterForm, contactForm],
  formContainers: [...submitContainers, mailContainer, rowContainer],
  texts,
  actions: {
    'INIT_FORM_HEADER_ACTION / FDF_CODE': formDefinitions,
    'GET_ADDITIONAL_DATA_ACTION / FDF_CODE': additionalData,
    'FILTER_ITEM_VAL_ACTION / FDF_CODE': filteredOptions,
    'GET_USER_MAIL_ID / FDF_CODE': mailAddress,
    'GET_FORM_CONTAINER_METADATA / FCDF_ACTION': containerMetadata,
  },
};
