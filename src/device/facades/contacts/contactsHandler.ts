import { type Contact, container, type Fail, type Ok } from '../../container/container';
import { DeviceHandler, logMissingPlugin } from '../deviceHandler';

interface ContactToCreate extends Contact {
  successCallback: Ok<object>;
  errorCallback: Fail;
}

export class HybridContactsHandler extends DeviceHandler {
  pickContact(success: Ok<object>, error: Fail): void {
    if (container.contacts) container.contacts.pick(success, error);
    else logMissingPlugin('contacts.pickContact skipped');
  }

  pickPhoneNumbers(success: Ok<string>, error: Fail): void {
    if (container.contacts) container.contacts.pickPhoneNumber(success, error);
    else logMissingPlugin('contacts.pickPhoneNumbers skipped');
  }

  create({ successCallback, errorCallback, ...contact }: ContactToCreate): void {
    if (container.contacts) container.contacts.create(contact, successCallback, errorCallback);
    else logMissingPlugin('contacts.create skipped');
  }
}
