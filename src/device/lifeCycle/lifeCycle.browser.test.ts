/*
 * Tests the phone's dialogs, the start of the app and the back key in a browser, with fakes for
 * what would leave the page. The dialogs do not answer by themselves: a test takes the callback
 * from a recorded confirm or prompt call and passes it a button number, with a text for the
 * prompt. The question kept by backKey.ts outlives a single test, so the order of the tests and
 * the way each one answers matter.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { leaving } from '#core/leaving/leaving';
import { page } from '#core/server/page';
import { container, type Dialogs } from '../container/container';
import { VarnelDeviceManager } from '../deviceData/deviceManager';
import { readLogFile } from '../logFile/logFile';
import { carryFramework } from '../startUp/homePages';
import { confirmLogoutonBack, onBackKeyDown, updatePopContent } from './backKey';
import { registerDeviceEvents } from './lifeCycle';
import { promptServerDetails, showAlert } from './nativeDialogs';

const confirm = vi.fn<Dialogs['confirm']>();
const prompt = vi.fn<Dialogs['prompt']>();
const ownAddress = location.href;
/**
 * A copy of the console's methods, put back after each test.
 */
const ownConsole = { ...console };
const { pageRoot } = container;

beforeEach(() => {
  sessionStorage.clear();
  container.dialogs = { confirm, prompt };
  container.exitApp = vi.fn();
  // Leaving for real would end the test page, so this call and history.back are just recorded.
  vi.spyOn(page, 'replace').mockImplementation(() => {});
  vi.spyOn(history, 'back').mockImplementation(() => {});
  vi.spyOn(navigation, 'canGoBack', 'get').mockReturnValue(true);
});

afterEach(() => {
  history.replaceState(null, '', ownAddress);
  vi.restoreAllMocks();
  // confirm and prompt are shared by the tests, and several of these count the calls from zero.
  vi.clearAllMocks();
  localStorage.clear();
  Object.assign(console, ownConsole);
  // Otherwise requests would use the phone's own way.
  globalThis.varnelHybridUtil = undefined;
});

test('an alert has defaults for all but its message', () => {
  const [first, second] = [vi.fn(), vi.fn()];
  showAlert('Login Error');
  showAlert(undefined, 'T', 'A', first, 'B', second);
  expect(
    confirm.mock.calls.map(([message, , title, buttons]) => [message, title, buttons]),
  ).toEqual([
    ['Login Error', 'Varnel Technology', ['ok']],
    ['', 'T', ['A', 'B']],
  ]);
  // Buttons count from 1. A 0 matches no button and runs the same function as the second one,
  // which is why that is called twice.
  for (const button of [1, 2, 0]) confirm.mock.lastCall?.[1](button);
  expect([first.mock.calls, second.mock.calls]).toEqual([[[]], [[], []]]);
});

test('the server prompt comes back until the text is the address of a server', () => {
  localStorage.setItem('appServer', 'http://old');
  globalThis.loadLoginPage = vi.fn();
  promptServerDetails();
  const answers = [
    '',
    'localhost:8080',
    'javascript:alert(1)',
    'http://h/x',
    'http://h/?y',
    'http://h#z',
    'http://h h',
  ];
  for (const [position, answer] of answers.entries()) {
    prompt.mock.lastCall?.[1](1, answer);
    // The first prompt came before the loop, so after the answer at position 0 there must be two.
    expect(prompt).toHaveBeenCalledTimes(position + 2);
  }
  expect(localStorage.getItem('appUrl')).toBeNull();
  expect(prompt.mock.lastCall?.slice(2)).toEqual(['Server Details', ['Ok'], 'http://old']);
  prompt.mock.lastCall?.[1](1, 'http://localhost:8080/');
  expect(localStorage.getItem('appServer')).toBe('http://localhost:8080/');
  expect(localStorage.getItem('appUrl')).toBe('http://localhost:8080/fulfilment/');
  expect(globalThis.loadLoginPage).toHaveBeenCalledOnce();
  expect(prompt).toHaveBeenCalledTimes(answers.length + 1);
  // Button 0 must leave the stored server alone, even though a text comes with it.
  prompt.mock.lastCall?.[1](0, 'http://half');
  expect(localStorage.getItem('appServer')).toBe('http://localhost:8080/');
  // The scheme is put in lower case and the space is cut off before the address is stored.
  prompt.mock.lastCall?.[1](1, 'Http://market.example ');
  expect(localStorage.getItem('appServer')).toBe('http://market.example');
  expect(localStorage.getItem('appUrl')).toBe('http://market.example/fulfilment/');
  globalThis.loadLoginPage = undefined;
});

test('the device events start the shell, and the back key does what the page asks for', async () => {
  await commands.answerRequests('/Hybrid.xml', { body: '<a/>' });
  const device = { platform: 'Android', version: '10.1', model: 'A1', manufacturer: 'Acme' };
  localStorage.setItem('phone.device', JSON.stringify(device));
  // When an app starts, nothing is known of the phone from an earlier start.
  Reflect.set(VarnelDeviceManager, 'instance', undefined);
  registerDeviceEvents();
  await vi.waitFor(() => expect(globalThis.varnelHybridUtil).toBeDefined());
  expect(globalThis.deviceManager).toBe(VarnelDeviceManager.getInstance());
  // Server scripts and older screens find these here.
  expect(globalThis).toMatchObject({
    varnelHybridUtil: { appValidationError: '' },
    varnelHybridAjaxRequest: expect.any(Function),
  });
  const preferences = () => JSON.parse(localStorage.getItem('phone.appPreferences') ?? '{}');
  await vi.waitFor(() => expect(preferences().appVersion).toBe('1.0.0'));
  expect(preferences()).toMatchObject({
    deviceOS: '10.1',
    deviceModel: 'A1',
    appName: 'Fulfilment',
  });

  // Sets the address, raises the back key and returns the totals of questions and steps back so
  // far. The question is then answered with Cancel, because an open one would take the next press
  // for a held key.
  const pressBack = (address: string, times = 1) => {
    history.replaceState(null, '', pageRoot + address);
    for (let press = 0; press < times; press++) document.dispatchEvent(new Event('backbutton'));
    const counts = [confirm.mock.calls.length, vi.mocked(history.back).mock.calls.length];
    confirm.mock.lastCall?.[1](2);
    return counts;
  };
  carryFramework('jqm');
  // While the key is held, the phone raises the event again and again.
  expect(pressBack('VQTouch.html', 3)).toEqual([1, 0]);
  // The framework decides which file is the home page, from here on VQHome.html instead of
  // VQTouch.html.
  carryFramework('jqtbs');
  expect(pressBack('VQHome.html')).toEqual([2, 0]);
  expect(pressBack('VQHome.html#WORKSPACE_ID=undefined')).toEqual([3, 0]);
  expect(pressBack('VQHome.html#WORKSPACE_ID=ORDERS_WS')).toEqual([3, 1]);
  // With a query, the address no longer equals that of the home page, so the key goes back.
  expect(pressBack('VQHome.html?a=b')).toEqual([3, 2]);
  expect(pressBack('login.html')).toEqual([3, 2]);
  // On the login page the app is left from a callback of logToFile, hence the wait.
  await vi.waitFor(() => expect(container.exitApp).toHaveBeenCalledOnce());
  const log = await new Promise<string>((resolve) => readLogFile(resolve));
  // The last three entries are the key pressed on the page with the query, the key pressed on the
  // login page, and the logout.
  expect(log.match(/^VQM_0_0_\d+/gm)?.slice(-3)).toEqual(['VQM_0_0_10', 'VQM_0_0_10', 'VQM_0_0_4']);

  document.dispatchEvent(new Event('pause'));
  document.dispatchEvent(new Event('resume'));
  expect([localStorage.getItem('Background'), localStorage.getItem('Foreground')]).toEqual([
    '1',
    '1',
  ]);
});

test('on its first entry the back key leaves the app, even if others follow that one', () => {
  vi.spyOn(VarnelDeviceManager.getInstance(), 'getPlatform').mockReturnValue('Android');
  vi.spyOn(history, 'length', 'get').mockReturnValue(2);
  // A false from navigation decides, although a history length of 2 alone would allow a step back.
  vi.spyOn(navigation, 'canGoBack', 'get').mockReturnValue(false);
  history.replaceState(null, '', `${pageRoot}VQTouch.html#WORKSPACE_ID=PAYMENT`);
  onBackKeyDown();
  expect(history.back).not.toHaveBeenCalled();
  expect(container.exitApp).toHaveBeenCalledOnce();
});

test('leaving the app asks first, and leaves nothing of the user for the next one', () => {
  const kept = () => [
    localStorage.getItem('response'),
    localStorage.getItem('actionToBePerformed'),
    sessionStorage.getItem('zav_orderListing_pageNo'),
    sessionStorage.getItem('ys-ORDERS_GV'),
  ];
  localStorage.setItem('response', 'sealed');
  localStorage.setItem('actionToBePerformed', 'accept');
  sessionStorage.setItem('zav_orderListing_pageNo', '4');
  sessionStorage.setItem('ys-ORDERS_GV', '{}');
  // Neither a missing state nor one with a hash asks anything.
  updatePopContent(null);
  updatePopContent({ hash: '#a' });
  expect(confirm).not.toHaveBeenCalled();
  updatePopContent({ hash: '' });
  const [message, answer, title, buttons] = confirm.mock.lastCall ?? [];
  expect([message, title, buttons]).toEqual([
    'Do you want to Logout ?',
    'Confirm Logout',
    ['Logout', 'Cancel'],
  ]);
  // Cancel also clears the open question. Otherwise the next one, which follows at once, would be
  // taken for a held key.
  answer?.(2);
  expect(page.replace).not.toHaveBeenCalled();
  expect(kept()).toEqual(['sealed', 'accept', '4', '{}']);
  vi.spyOn(leaving, 'lossNotice').mockReturnValue('Entries &amp; files will be lost.');
  updatePopContent({ hash: '' });
  expect(confirm.mock.lastCall?.[0]).toBe('Do you want to Logout ?\nEntries & files will be lost.');
  confirm.mock.lastCall?.[1](1);
  expect(page.replace).toHaveBeenCalledExactlyOnceWith('login.html');
  expect(kept()).toEqual([null, null, null, null]);
});

test('a lost answer is asked for again after a pause, and no longer counts if it comes late', () => {
  // The question of the test before counts as open, since nothing has left the page.
  const start = performance.now() + 10_000;
  const now = vi.spyOn(performance, 'now');
  const press = (time: number) => {
    now.mockReturnValue(start + time);
    confirmLogoutonBack();
    return confirm.mock.calls.length;
  };
  // A key that is held for long still asks once.
  expect([0, 1500, 3000, 4500].map(press)).toEqual([1, 1, 1, 1]);
  // The pause is measured from the latest press: 7000 - 4500 = 2500 is more than 2000, so the
  // question comes again. The steps of 1500 before were too short for that.
  expect(press(7000)).toBe(2);
  const [first, second] = confirm.mock.calls.map(([, answer]) => answer);
  // The first question has been replaced, so its Logout does nothing.
  first?.(1);
  expect(page.replace).not.toHaveBeenCalled();
  second?.(2);
  // Just 100 ms have passed, but the second question was answered and so no longer holds back a
  // new one.
  expect(press(7100)).toBe(3);
  confirm.mock.lastCall?.[1](2);
});
