import { item, mandatory } from '../../builders/forms';
import { frameworkForm } from './frameworkForm';

/** Some bindings open it from their footer. */
export const contactForm = frameworkForm('INITIAL_FORM', [
  mandatory('CONTACT_NAME', 'TEXT', { maxLength: '60' }),
  item('CONTACT_PHONE', 'TEXT', { vType: 'NUMBER', maxLength: '15' }),
  item('CONTACT_MAIL', 'TEXT', { vType: 'EMAIL' }),
]);
