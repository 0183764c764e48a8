import { vq } from '#core/root';
import type { Fail, Ok } from '../../container/container';
import { createFacade } from '../facade';

declare global {
  interface VqEnvComm {
    SMS: typeof SMS;
  }
}

export interface TextMessage {
  number: string;
  message: string;
  options: object;
}

/** The document event of a message that arrives. */
export type ArrivalEvent = Event & { data: { body: string } };

export interface SmsOperations {
  sendSMS(message: TextMessage, success: Ok<unknown>, error: Fail): void;
  /** The success callback gets every message that arrives from now on. */
  receiveSMS(success: Ok<ArrivalEvent>, error: Fail): void;
}

/** Sends text messages and reports those that arrive. */
export const SMS = createFacade<SmsOperations>('SMS', { sendSMS: {}, receiveSMS: {} });

vq.env.comm.SMS = SMS;
