import { LOGGER } from '#core/log/logger';
import { decode, encode } from '#core/values/encoding';
import type { Container } from '../container';
import { answerWith, later, readPhone } from './phoneData';
import { openWindow } from './windowOpening';

/**
 * What the app has passed to the phone for sending, printing or showing. It is kept until the
 * browser's tab closes.
 */
export type Outgoing = {
  kind: 'mail' | 'sms' | 'print' | 'printPage' | 'push' | 'document';
} & Record<string, unknown>;

const key = 'phone.outbox';

export const readOutbox = (): Outgoing[] => decode(sessionStorage.getItem(key) ?? '[]');

/** The item goes out even if the browser has no room left to keep it. */
export function putOut(item: Outgoing): void {
  try {
    sessionStorage.setItem(key, encode([...readOutbox(), item]));
  } catch (error) {
    LOGGER.error('The outbox is full.', error);
  }
}

export const mail: NonNullable<Container['mail']> = {
  canSend(ok) {
    later(() => ok(readPhone('canSendMail')));
  },
  open(given, closed) {
    putOut({ kind: 'mail', ...given });
    later(() => closed(readPhone('mailClosed')));
  },
};

/** For a message that arrives, the document gets an event with the text in `data.body`. */
export const sms: NonNullable<Container['sms']> = {
  arrivalEvent: 'smsarrival',
  send(number, message, options, ok, fail) {
    putOut({ kind: 'sms', number, message, options });
    answerWith('smsSent', ok, fail);
  },
  startWatch(ok, fail) {
    answerWith('smsWatch', () => ok(), fail);
  },
};

const printWindow = 'width=800,height=600';

/** The markup opens in a window of its own, which the browser prints. */
export function print(markup: string, documentName: string): void {
  putOut({ kind: 'print', markup, documentName });
  openWindow('', printWindow, (page) => {
    if (!page) return;
    page.document.title = documentName;
    page.document.body.innerHTML = markup;
    page.print();
  });
}

/** The page opens in a window, from which the user prints it. */
export function printPage(address: string, documentName: string): void {
  putOut({ kind: 'printPage', address, documentName });
  window.open(address, '_blank', `noopener,${printWindow}`);
}

export function setPushAction(actions: object): void {
  putOut({ kind: 'push', actions });
}
