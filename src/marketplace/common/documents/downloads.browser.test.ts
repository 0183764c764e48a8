/*
 * Calls the global document functions in a real browser, as pages do, and watches what reaches the
 * phone's viewer or browser, which spies replace. The saves really write to the data folder, so a
 * test can read a file back. Saves and downloads go on after the call returns, so the tests wait
 * for the viewer before they check the outcome.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { files, readFile } from '#device/container/browser/files';
import { container } from '#device/container/container';
import './downloads';
import './openPDF';

/**
 * The global has no declared type, so it is read by name. It expects Base64, hence `btoa`.
 */
const save = (name: string, text: string, type = 'application/pdf', folder = files.dataDirectory) =>
  Reflect.get(globalThis, 'savebase64AsPDF')(folder, name, btoa(text), type);

const watchViewer = () => vi.spyOn(container, 'openDocument').mockImplementation(() => {});

// Without this, `isHybrid` would stay true, and later tests would run as on a phone.
afterEach(() => vi.restoreAllMocks());

it('of two saves at once the later one stays whole, though the viewer is still open', async () => {
  const viewer = watchViewer();
  // The first text must be the longer one. If the second save only wrote over its start, the file
  // would read "secondrst and longer one".
  save('a.xls', 'the first and longer one');
  save('a.xls', 'second', 'application/vnd.ms-excel.addin.macroenabled.12');
  await vi.waitFor(() => expect(viewer).toHaveBeenCalledTimes(2));
  const [address = '', type] = viewer.mock.lastCall ?? [];
  // The viewer gets the plain Excel type, not the longer one that was passed in.
  expect(type).toBe('application/vnd.ms-excel');
  expect(await (await readFile(address)).text()).toBe('second');
});

it('a save that fails is logged, opens nothing and does not hold up the next', async () => {
  const viewer = watchViewer();
  const logged = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  // This folder does not exist, so the save rejects. The chain of saves catches that, and the next
  // one still runs.
  save('lost.pdf', 'one', 'application/pdf', 'file:///nowhere/');
  save('kept.pdf', 'two');
  await vi.waitFor(() => expect(viewer).toHaveBeenCalled());
  expect(viewer.mock.calls.map(([address]) => address)).toEqual([`${files.dataDirectory}kept.pdf`]);
  expect(logged).toHaveBeenCalledOnce();
});

it('on a phone a manual of the server opens as a page, because no query names its file', async () => {
  vi.spyOn(needs, 'isHybrid', 'get').mockReturnValue(true);
  // The path of this address must not end up in the result: "/manuals/seller.pdf" starts at the
  // root of the host.
  vi.spyOn(needs, 'domainUrl', 'get').mockReturnValue('https://market.test/fulfilment/');
  const open = vi.fn();
  vi.spyOn(container, 'openBrowser').mockImplementation(open);
  globalThis.openPDF('/manuals/seller.pdf');
  expect(open.mock.calls.map(([address]) => address)).toEqual([
    'https://market.test/manuals/seller.pdf',
  ]);
});

it('on a phone a bar tells of a document on its way, and a second tap waits for it', async () => {
  const bars = () => document.querySelectorAll('[role=progressbar]').length;
  vi.spyOn(needs, 'isHybrid', 'get').mockReturnValue(true);
  const viewer = watchViewer();
  // Paths are joined to this server, so the requests go to the test page's own origin, where they
  // are answered below.
  localStorage.setItem('appServer', location.origin);
  const contentType = 'application/pdf';
  // The answers are held back, so that the bar can be seen while the documents are still on their
  // way.
  await commands.answerRequests('/fds', { body: '%PDF', contentType, held: true });
  for (const number of ['S1', 'S1', 'S2']) {
    globalThis.downloadShipment(`/fds?shipmentNumber=${number}`);
  }
  // Keeps the last two characters of each address, the shipment's number. Sorted, because the
  // requests may arrive in any order.
  const asked = async () =>
    (await commands.requestsSeen('/fds')).map(({ url }) => url.slice(-2)).sort();
  await vi.waitFor(async () => expect(await asked()).toEqual(['S1', 'S2']));
  expect(bars()).toBeGreaterThan(0);
  await commands.releaseAnswers('/fds');
  // Three taps open two documents, as the second tap on S1 shares the load of the first.
  await vi.waitFor(() => expect(viewer).toHaveBeenCalledTimes(2));
  expect(bars()).toBe(0);
  // Only a load under way is shared. Once it has ended, another tap fetches S1 again.
  globalThis.downloadShipment('/fds?shipmentNumber=S1');
  await vi.waitFor(() => expect(viewer).toHaveBeenCalledTimes(3));
  expect(await asked()).toEqual(['S1', 'S1', 'S2']);
});
