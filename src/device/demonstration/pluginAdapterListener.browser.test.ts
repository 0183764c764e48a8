import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { commands, page } from 'vitest/browser';
import type { Listener } from '#core/events/observable';
import { VFLR } from '#core/registries/handlerRegistries';
import { vq } from '#core/root';
import { holdTimers } from '#test/waiting';
import { openBrowser } from '../container/browser/windows';
import { container } from '../container/container';
import { registerHandlers } from '../facades/registerHandlers';
import './pluginAdapterListener';

const taps = new Map<string, Listener>();

/** Registers handlers like the form framework, and keeps them for the test. */
const formManager = {
  registerHandler(event: string, field: string | Listener, handler?: Listener) {
    if (handler) taps.set(`${event} ${field}`, handler);
  },
};

const tap = (field: string) => taps.get(`wuxclick ${field}`)?.(formManager, 'wuxclick', field, '');

/** Reads the message on the screen and closes it. */
async function readAlert(): Promise<string | undefined> {
  const message = page.getByRole('dialog', { name: 'Varnel Technology' }).getByRole('paragraph');
  await expect.element(message).toBeVisible();
  const text = message.element().textContent;
  await page.getByRole('button', { name: 'ok' }).click();
  await vi.waitFor(() => expect(document.querySelector('dialog')).toBeNull());
  return text ?? undefined;
}

beforeAll(() => {
  registerHandlers();
  const AdapterForm = VFLR.getListener('ADAPTER_FORM');
  if (AdapterForm) new AdapterForm({ fm: formManager }).registerHandlers();
});

afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

test.each([
  ['LOCALSTORAGE', 'Varnel'],
  ['SESSIONSTORAGE', 'Varnel'],
  ['AVAIL', 'available'],
  ['AUTHENTICATE', 'not authenticated:fingerprint Functionailty not available on the device'],
  ['SEND', 'send successOK'],
  ['PICK', 'Nothing was chosen.'],
])('%s shows "%s"', async (field, text) => {
  tap(field);
  if (field === 'PICK') await page.getByRole('button', { name: 'Cancel' }).click();
  expect(await readAlert()).toBe(text);
});

test('a table is created in the database just opened', async () => {
  const executeSql = vi.fn((_statement, _values, ok) => ok());
  const database = { transaction: (run: Listener) => run({ executeSql }), close() {} };
  container.sqlite = { open: () => database };
  tap('SQLITE');
  expect(await readAlert()).toBe('success');
  expect(executeSql.mock.calls[0]?.slice(0, 2)).toEqual(['CREATE TABLE VARNEL (USER TEXT)', []]);
  expect(vq.dbReference).toBe(database);
});

test('a contact that was created can be picked', async () => {
  tap('CREATE');
  expect(await readAlert()).toMatch(/^saved\{"displayName":"VQ"/);
  tap('PICK_PHONENO');
  await page.getByRole('button', { name: 'Done' }).click();
  expect(await readAlert()).toBe('5550101');
});

test('the list has its choice', async () => {
  tap('LIST_POPUP');
  await page.getByRole('button', { name: 'Done' }).click();
  expect(await readAlert()).toBe('You have selected fourwheeler loan');
  tap('LIST_POPUP');
  await page.getByRole('button', { name: 'Cancel' }).click();
  expect(await readAlert()).toBe('You have cancelled');
});

test('an arriving message is shown once, however often it was asked for', async () => {
  holdTimers();
  tap('RECEIVE');
  tap('RECEIVE');
  vi.runAllTimers();
  vi.useRealTimers();
  document.dispatchEvent(Object.assign(new Event('smsarrival'), { data: { body: 'Order 1' } }));
  expect(await readAlert()).toBe('receiveeeeee successOrder 1');
});

test('scripts and styles go to the window opened last', async () => {
  tap('EXECUTESCRIPT');
  tap('INSERTCSS');
  expect(document.querySelector('dialog')).toBeNull();

  await commands.answerRequests('/demonstration', { contentType: 'text/html', body: 'A page' });
  vi.spyOn(container, 'openBrowser').mockImplementation((_address, target, options) =>
    openBrowser('/demonstration', target, options),
  );
  tap('OPENEXTERNAL');
  tap('OPEN');
  const frames = () => [...document.querySelectorAll('iframe')];
  const look = (frame: HTMLIFrameElement) => [
    getComputedStyle(frame).visibility,
    frame.contentDocument?.body.textContent,
  ];
  await vi.waitFor(() =>
    expect(frames().map(look)).toEqual([
      ['hidden', 'A page'],
      ['visible', 'A page'],
    ]),
  );
  tap('INSERTCSS');
  await vi.waitFor(() => expect(document.querySelector('dialog')).not.toBeNull());
  const colours = frames().map(
    ({ contentDocument }) => getComputedStyle(contentDocument?.body as Element).backgroundColor,
  );
  expect(colours).toEqual(['rgba(0, 0, 0, 0)', 'rgb(255, 255, 0)']);
  expect(await readAlert()).toBe('success');
  for (const { parentElement } of frames()) {
    parentElement?.remove();
    expect(await readAlert()).toBe('ExitCallBack');
  }
});
