import { afterEach, expect, test, vi } from 'vitest';
import { browser } from './browser/browser';
import { calendar } from './calendar/calendar';
import { contacts } from './contacts/contacts';
import { createFacade } from './facade';
import { fileUpload } from './fileUpload/fileUpload';
import { fingerPrint } from './fingerPrint/fingerPrint';
import { listPicker } from './listPicker/listPicker';
import { location } from './location/location';
import { pushNotification } from './pushNotification/pushNotification';
import { scanner } from './scanner/scanner';
import { SMS } from './sms/sms';
import { sqlite, websql } from './storage/databases';
import { local, session } from './storage/webStorage';

afterEach(() => void vi.restoreAllMocks());

const heard = vi.fn();
const contact = { displayName: 'VQ' };
const config = { title: '', items: [] };
const event = { title: '', startDate: 0, endDate: 0, notes: '', location: '' };
const database = { transaction: heard };
const page = { scriptObj: { code: '' } };
const message = { number: '', message: '', options: {} };

test.each<[string, () => unknown, unknown[]?]>([
  ['calendar.createEvent|createEvent', () => calendar.createEvent(event, heard)],
  ['calendar.deleteEvent|deleteEvent', () => calendar.deleteEvent(event, heard)],
  [
    'calendar.findEvent|findEvent',
    () => calendar.findEvent(event, heard),
    [false, 'Error message'],
  ],
  ['scanner.scanBarCode|scanBarCode', () => scanner.scanBarCode(heard), [false, {}]],
  ['contacts.pickContact|pickContact', () => contacts.pickContact(heard, heard)],
  ['contacts.pickPhoneNumbers    |pickPhoneNumbers', () => contacts.pickPhoneNumbers(heard, heard)],
  ['contacts.createcontact|create', () => contacts.create(contact, heard, heard)],
  ['showPicker|showPicker', () => listPicker.showPicker(config, heard, heard)],
  ['storage.setItem|set Item', () => local.setItem({ key: 'a', value: 1 })],
  ['storage.getItem|get Item', () => local.getItem('a')],
  ['storage.setItem|setItem', () => session.setItem({ key: 'a', value: 1 })],
  ['storage.getItem|get Item', () => session.getItem('a')],
  ['storage.openDatabase|opening database', () => sqlite.openDatabase({ name: '', location: '' })],
  ['storage.executeSql|websqltransaction', () => websql.executeSql(database, '')],
  ['comm.register|push notification', () => pushNotification.register(heard, heard)],
  ['browser.open|open external browser', () => browser.open({ url: '' })],
  ['browser.executeScript|execute script', () => browser.executeScript(undefined, page)],
  ['browser.onLoadStop|onLoadStop', () => browser.onLoadStop(undefined, heard)],
  ['SMS.sendSMS|sendSMS', () => SMS.sendSMS(message, heard, heard)],
  ['fingerPrint.isAvailable|isAvailable', () => fingerPrint.isAvailable(heard, heard)],
  ['fileUpload.openCamera|opening Camera', () => fileUpload.openCamera(heard, heard, {})],
  ['fileUpload.openFileChooser|opening FileChooser', () => fileUpload.openFileChooser(heard)],
  [
    'fileUpload.resolveNativePath|fetching local system url',
    () => fileUpload.resolveNativePath('', heard, heard),
  ],
  ['', () => location.getCurrentLocation({}, heard, heard)],
])('without a handler a call only says so: %s', (line, call, answer) => {
  const debug = vi.spyOn(console, 'debug').mockImplementation(() => {});
  heard.mockClear();
  expect(call()).toBeUndefined();
  const text = line.replace('|', ' skipped : no handler or handler does not support ');
  expect(debug.mock.calls).toEqual(text ? [[text]] : []);
  expect(heard.mock.calls).toEqual(answer ? [answer] : []);
  expect([contact, config, database].flatMap(Object.keys)).toEqual([
    'displayName',
    'title',
    'items',
    'transaction',
  ]);
});

test('a call reaches the last handler, as its own, and brings its answer', () => {
  const facade = createFacade<{ add(a: number, b: number): number }>('sums', { add: {} });
  const handler = {
    base: 100,
    add(a: number, b: number) {
      return this.base + a + b;
    },
    stop: vi.fn(),
  };
  facade.setHandler(handler);
  expect(facade.add(1, 2)).toBe(103);
  facade.setHandler({ add: () => 0 });
  expect(facade.add(1, 2)).toBe(0);
  expect(handler.stop).toHaveBeenCalledOnce();
});

test('callbacks travel on the record of the caller', () => {
  const handler = { create: vi.fn(), showPicker: vi.fn() };
  contacts.setHandler(handler);
  listPicker.setHandler(handler);
  const [done, failed] = [() => {}, () => {}];
  contacts.create(contact, done, failed);
  expect(handler.create.mock.calls[0]?.[0]).toBe(contact);
  expect(contact).toEqual({ displayName: 'VQ', successCallback: done, errorCallback: failed });
  listPicker.showPicker(config, done, failed);
  expect(handler.showPicker.mock.calls).toEqual([[config]]);
  expect(config).toMatchObject({ successCallback: done, cancelCallBack: failed });
});
