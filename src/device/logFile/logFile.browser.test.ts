import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands, page } from 'vitest/browser';
import { readOutbox } from '../container/browser/outbox';
import { container, type FileEntry, type FileWriter } from '../container/container';
import { VarnelDeviceManager } from '../deviceData/deviceManager';
import { registerHandlers } from '../facades/registerHandlers';
import { appFolder, openFile } from '../files/appFiles';
import { loadDetailsFromXML } from '../settings/settings';
import { showAboutPage } from './aboutPage';
import { deleteLogFile, loadVarnelFileLogObj, logToFile, readLogFile } from './logFile';
import { sendLogs } from './supportMail';

const lines = async () => {
  const text = await new Promise<string>((resolve) => readLogFile(resolve));
  return text.replace(/ \[[^\]]+\d\d:\d\d:\d\d GMT[^\]]+\]/g, '').split('\n');
};
const fresh = ['VQM_0_0_1: APP STARTED : ""', 'VQM_1_1_1 : "Logs Cleared"', ''];
const done = vi.fn();

beforeEach(async () => {
  await commands.answerRequests('/Hybrid.xml', {
    body: '<a><log-lifetime-minutes>60</log-lifetime-minutes><support-mail-id>s@x</support-mail-id></a>',
  });
  loadDetailsFromXML();
  registerHandlers();
  localStorage.clear();
  loadVarnelFileLogObj();
  expect(await lines()).toEqual(fresh);
});

afterEach(() => {
  vi.restoreAllMocks();
  done.mockClear();
  localStorage.clear();
  sessionStorage.clear();
});

test('lines that are written at once all reach the log, in their order', async () => {
  logToFile('', 'LOGIN_ERROR', ['Login "Failure"']);
  logToFile('x', 'LOGGED_OUT');
  logToFile('', 'SECURITY_OK', [], done);
  await vi.waitFor(() => expect(done).toHaveBeenCalledExactlyOnceWith());
  expect(await lines()).toEqual([
    ...fresh.slice(0, 2),
    'VQM_0_0_6: Login Error - "Login \\"Failure\\"" : ""',
    'VQM_0_0_4: User  Logged Out : "x"',
    'VQM_0_0_8: Security OK : ""',
    '',
  ]);
});

test('the log goes on after a restart until its time is over', async () => {
  loadVarnelFileLogObj();
  expect(await lines()).toEqual([...fresh.slice(0, 2), fresh[0], '']);
  const created = Date.now() - 61 * 60_000;
  localStorage.setItem('logCreatedDate', String(created));
  loadVarnelFileLogObj();
  expect(await lines()).toEqual(fresh);
  expect(Number(localStorage.getItem('logCreatedDate'))).toBeGreaterThan(created);
});

test('the log goes on in a new file if the old one is gone', async () => {
  const log = await openFile(appFolder(), 'VarnelLog.txt');
  await new Promise<void>((resolve, reject) => log.remove(resolve, reject));
  logToFile('x', 'LOGGED_OUT');
  expect(await lines()).toEqual(['VQM_0_0_4: User  Logged Out : "x"', '']);
});

test('a login never waits long for its log line', async () => {
  const { files } = container;
  let finish = () => {};
  const writer = {
    length: 0,
    seek() {},
    empty() {},
    write: (_text, ok) => {
      finish = ok;
    },
  } as FileWriter;
  const entry: FileEntry = {
    address: '',
    file() {},
    createWriter: (ok) => ok(writer),
    remove: (ok) => ok(),
  };
  container.files = {
    ...files,
    resolve: (_address, ok) => ok({ getFile: (_name, _create, found) => found(entry) }),
  } as typeof files;
  loadVarnelFileLogObj();
  const begin = performance.now();
  logToFile('', 'LOGGED_IN', ['u1'], done);
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce(), 2000);
  expect(performance.now() - begin).toBeGreaterThan(400);

  entry.createWriter = (_ok, fail) => fail('full');
  vi.spyOn(console, 'error').mockImplementation(() => {});
  finish();
  logToFile('', 'LOGGED_IN', ['u1'], done);
  await vi.waitFor(() => expect(done).toHaveBeenCalledTimes(2), 300);
  container.files = files;
});

test('support gets the log with a summary, and only the sender knows whether to delete it', async () => {
  const phone = VarnelDeviceManager.getInstance();
  vi.spyOn(phone, 'getDeviceID').mockReturnValue('dev-1');
  vi.spyOn(phone, 'getAppName').mockReturnValue('Zav');
  localStorage.setItem('phone.mailClosed', '"cancelled"');
  sendLogs(done);
  await vi.waitFor(() => expect(done).toHaveBeenCalledExactlyOnceWith('cancelled'));
  expect(readOutbox()).toEqual([
    {
      kind: 'mail',
      to: 's@x',
      attachments: [expect.stringMatching(/VarnelLog\.txt$/)],
      subject: 'VQ Logs - dev-1',
      body: expect.stringMatching(
        /^App Name :Zav\nApp Version :.*\nDevice ID :dev-1\n(.+\n){5}Rooted :No\n \n Please find the logs$/,
      ),
    },
  ]);
  logToFile('kept');
  deleteLogFile();
  expect(await lines()).toEqual(fresh);

  localStorage.setItem('phone.canSendMail', 'false');
  sendLogs(done);
  await expect.element(page.getByText('Please configure Mail in your Mobile')).toBeVisible();
  await page.getByRole('button', { name: 'ok' }).click();
  expect(readOutbox()).toHaveLength(1);
});

test('the about page takes both callbacks, the first one or none', () => {
  const { appPreferences } = container;
  const show = vi.fn();
  container.appPreferences = { store: vi.fn(), show };
  const info = vi.spyOn(console, 'info').mockImplementation(() => {});
  const failed = () => {};
  showAboutPage();
  showAboutPage(done);
  showAboutPage(done, failed);
  expect(info).not.toHaveBeenCalled();
  showAboutPage(undefined, failed);
  showAboutPage('x' as never);
  expect(info).toHaveBeenCalledTimes(2);
  expect(info).toHaveBeenCalledWith('About page was invoked with incorrect Arguments');
  expect(show.mock.calls).toEqual([[], [done], [done, failed]]);
  container.appPreferences = appPreferences;
});
