import { vq } from '#core/root';
import { encode } from '#core/values/encoding';
import { isString } from '#core/values/kinds';
import { type BrowserReference, browser } from '../facades/browser/browser';
import { contacts } from '../facades/contacts/contacts';
import { fingerPrint } from '../facades/fingerPrint/fingerPrint';
import { listPicker } from '../facades/listPicker/listPicker';
import { type ArrivalEvent, SMS } from '../facades/sms/sms';
import { type Database, sqlite, websql } from '../facades/storage/databases';
import { local, session } from '../facades/storage/webStorage';
import { showAlert } from '../lifeCycle/nativeDialogs';

declare global {
  interface VqRoot {
    /** The window that the demonstration has opened last. */
    ref?: BrowserReference;
    dbReference?: Database;
    dbReferenceWeb?: Database;
  }
}

const say = (text: string) => () => showAlert(text);

const sayWithAnswer = (text: string) => (answer: unknown) =>
  showAlert(text + (isString(answer) ? answer : encode(answer)));

/**
 * This is a single function, so that the phone registers it only once and calls it once for each
 * message.
 */
const showMessage = ({ data }: ArrivalEvent) => showAlert(`receiveeeeee success${data.body}`);

function storeAndRead(storage: typeof local): void {
  storage.setItem({ key: 'name', value: 'Varnel' });
  showAlert(storage.getItem('name') ?? '');
}

function createTable(database: Database | undefined): void {
  const statement = 'CREATE TABLE VARNEL (USER TEXT)';
  sqlite.executeSql(database, statement, undefined, say('success'), say('error'));
}

function openPage(open: typeof browser.open): void {
  const opened = open({ url: 'https://example.com/', options: 'location=yes,hidden=yes' });
  vq.ref = opened;
  browser.onLoadStart(opened, () => {});
  browser.onLoadStop(opened, () => vq.ref?.show());
  browser.onLoadError(opened, say('loadErrorCallBack'));
  browser.exit(opened, say('ExitCallBack'));
}

/** The tap handler of each button in the form. */
export const buttons: Record<string, () => void> = {
  LOCALSTORAGE: () => storeAndRead(local),
  AVAIL: () => fingerPrint.isAvailable(say('available'), sayWithAnswer('not available:')),
  WEBSQL() {
    vq.dbReferenceWeb = websql.openDatabase({
      name: 'varnel.db',
      version: '1.0',
      textDescription: 'demo',
      size: '2 * 1024 * 1024',
    });
    createTable(vq.dbReferenceWeb);
  },
  CREATE() {
    const contact = {
      displayName: 'VQ',
      firstName: 'Varnel',
      lastName: 'Technology',
      workNumber: '5550100',
      mobileNumber: '5550101',
      homeNumber: '5550102',
    };
    contacts.create(contact, sayWithAnswer('saved'), sayWithAnswer('not saved'));
  },
  EXECUTESCRIPT() {
    const scriptObj = { code: "showAlert('test')" };
    browser.executeScript(vq.ref, { scriptObj, callback: say('success') });
  },
  INSERTCSS() {
    const scriptObj = { code: 'body { background: #ffff00 }' };
    browser.insertCSS(vq.ref, { scriptObj, callback: say('success') });
  },
  LIST_POPUP() {
    const picker = {
      title: 'Select a Loan',
      items: [
        { text: 'Personal Loan', value: 'pesonal loan' },
        { text: 'Home Loan', value: 'home loan' },
        { text: 'Four-wheeler Loan', value: 'fourwheeler loan' },
        { text: 'Gold Loan', value: 'gold loan' },
        { text: 'Two-wheeler Loan', value: 'twowheeler loan' },
      ],
      selectedValue: 'fourwheeler loan',
      doneButtonLabel: 'Done',
      cancelButtonLabel: 'Cancel',
    };
    listPicker.showPicker(picker, sayWithAnswer('You have selected '), say('You have cancelled'));
  },
  AUTHENTICATE() {
    const check = {
      popupMessage: 'Scan your fingerprint please',
      buttonLabel: 'enter your pin',
      clientId: "the alias of the app's key",
      clientSecret: 'the text that encrypts the token',
    };
    fingerPrint.authenticate(check, say('authenticated'), sayWithAnswer('not authenticated:'));
  },
  SQLITE() {
    vq.dbReference = sqlite.openDatabase({ name: 'demo.db', location: 'default' });
    createTable(vq.dbReference);
  },
  SESSIONSTORAGE: () => storeAndRead(session),
  SEND() {
    const message = {
      number: '5550101',
      message: 'Good Morning',
      options: { replaceLineBreaks: false, android: { intent: 'INTENT' } },
    };
    SMS.sendSMS(message, sayWithAnswer('send success'), say('send failed'));
  },
  RECEIVE() {
    SMS.receiveSMS(showMessage, say('ios doesnt support receive or error in receiving SMS'));
  },
  PICK_PHONENO: () => contacts.pickPhoneNumbers(sayWithAnswer(''), sayWithAnswer('')),
  PICK: () => contacts.pickContact(sayWithAnswer(''), sayWithAnswer('')),
  OPENEXTERNAL: () => openPage(browser.openExternal),
  OPEN: () => openPage(browser.open),
};
