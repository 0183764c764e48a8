/*
 * Checks the browser's version of the phone through its public members: life-cycle events, answers
 * set from web storage, the outbox and the calendar. Callbacks are wrapped in promises so that the
 * tests can await them.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { CalendarOperation, Fail, LifeEvent, Ok } from '../container';
import { browserContainer as phone } from './browserContainer';
import { readOutbox } from './outbox';

// Preset answers and calendar entries are kept in storage and would otherwise reach the next test.
afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

test('"deviceready" comes after the page, and at once to whom is late', async () => {
  const heard: string[] = [];
  const listen = (event: LifeEvent) => phone.on(event, () => heard.push(event));
  listen('deviceready');
  // The first listener must not be called while it is still being registered.
  expect(heard).toEqual([]);
  await vi.waitFor(() => expect(heard).toEqual(['deviceready']));
  // The page is ready by now, so this second listener hears the event without waiting, and the
  // first does not hear it again.
  listen('deviceready');
  listen('backbutton');
  listen('offline');
  document.dispatchEvent(new Event('backbutton'));
  dispatchEvent(new Event('offline'));
  expect(heard).toEqual(['deviceready', 'deviceready', 'backbutton', 'offline']);
});

test('a test sets answers, failures among them, through web storage', async () => {
  // Labels the outcome, so that a success and a failure with the same text can be told apart.
  const ask = () =>
    new Promise((resolve) => {
      phone.uniqueId?.(
        (id) => resolve(['ok', id]),
        (error) => resolve(['failed', error]),
      );
    });
  expect(await ask()).toEqual(['ok', 'SAMPLE-DEVICE-1']);
  // Stored values are JSON, so a string needs quotes of its own. An object with a failure member
  // makes the call fail with that text.
  localStorage.setItem('phone.uniqueId', '"dev-1"');
  expect(await ask()).toEqual(['ok', 'dev-1']);
  localStorage.setItem('phone.uniqueId', '{"failure": "refused"}');
  expect(await ask()).toEqual(['failed', 'refused']);
});

test('what the app sends lies in the outbox', async () => {
  const letter = { to: 'help@market.example', attachments: [], subject: 'Logs', body: 'Here' };
  const closed = new Promise((resolve) => phone.mail?.open(letter, resolve));
  phone.print?.('<p>Order</p>', 'Order 1');
  expect(await closed).toBe('sent');
  expect(readOutbox()).toEqual([
    { kind: 'mail', ...letter },
    { kind: 'print', markup: '<p>Order</p>', documentName: 'Order 1' },
  ]);
});

test('calendar entries are found and deleted by what is given of them', async () => {
  const start = new Date(2024, 2, 5, 9);
  // Success and failure both settle the promise, and parameters left out stay empty, which matches
  // anything.
  const call = (operation?: CalendarOperation, title = '', from?: Date) =>
    new Promise((resolve) => {
      operation?.(title, '', '', from, undefined, resolve as Ok<unknown>, resolve as Fail);
    });
  await call(phone.calendar?.create, 'Bid opens', start);
  await call(phone.calendar?.create, 'Bid closes', new Date(2024, 2, 6));
  expect(await call(phone.calendar?.find)).toHaveLength(2);
  // The start alone is given, so the entry of 5 March goes and the one of 6 March stays. Months
  // count from 0.
  expect(await call(phone.calendar?.delete, '', start)).toBe(true);
  expect(await call(phone.calendar?.find)).toMatchObject([{ title: 'Bid closes' }]);
});
