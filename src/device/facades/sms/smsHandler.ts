/*
 * Passes messages to container.sms and lets the container's arrival event reach the caller's
 * listener directly. That listener is registered on the document only once the watch has started.
 * Without container.sms, neither method calls back.
 */
import { container, type Fail, type Ok } from '../../container/container';
import { DeviceHandler } from '../deviceHandler';
import { isIos } from '../platform';
import { type ArrivalEvent, SMS, type SmsOperations, type TextMessage } from './sms';

export class HybridSMSHandler extends DeviceHandler implements SmsOperations {
  sendSMS({ number, message, options }: TextMessage, success: Ok<unknown>, error: Fail): void {
    container.sms?.send(number, message, options, success, error);
  }

  receiveSMS(success: Ok<ArrivalEvent>, error: Fail): void {
    const { sms } = container;
    if (!sms) return;
    if (isIos()) {
      // The error callback runs with the facade as its this, here and below.
      error.call(SMS, undefined);
      return;
    }
    sms.startWatch(
      // The document registers the same listener only once, however often the caller asks.
      () => document.addEventListener(sms.arrivalEvent, success as EventListener),
      (failure) => error.call(SMS, failure),
    );
  }
}
