import { vq } from '#core/root';
import type { Contact, Fail, Ok } from '../../container/container';
import { createFacade } from '../facade';

declare global {
  interface VqEnv {
    contacts: typeof contacts;
  }
}

interface ContactOperations {
  pickContact(success: Ok<object>, error: Fail): void;
  pickPhoneNumbers(success: Ok<string>, error: Fail): void;
  create(contact: Contact, success: Ok<object>, error: Fail): void;
}

/** Lets the user choose from the phone's contacts, and adds new ones. */
export const contacts = createFacade<ContactOperations>('contacts', {
  pickContact: {},
  pickPhoneNumbers: { label: 'contacts.pickPhoneNumbers    ' },
  create: {
    label: 'contacts.createcontact',
    pass: (contact, successCallback, errorCallback) => [
      Object.assign(contact, { successCallback, errorCallback }),
    ],
  },
});

vq.env.contacts = contacts;
