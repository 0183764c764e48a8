/*
 * Checks what `HashManager` and `nameInAddress` write into the URL hash and what `hashupdated`
 * announces afterwards. The hash changes at once but the browser reports it later, so some tests
 * act between the two and others wait with `untilReported`. Each test starts in workspace A with
 * tab 2, and the shared options are reset after it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { CommManager } from '#core/bus/commManager';
import { options } from '#core/options';
import { launchState } from '#kit/layouts/launchState';
import { nameInAddress } from '#kit/layouts/openLayout';
import { HashManager } from './router';

const updated = vi.fn();
// Copies the data, since a mock keeps only references to its arguments.
CommManager.registerHandler('hashupdated', 'test', undefined, (data) => updated({ ...data }));

let reportedAddress = location.href;
// The import has already registered the router's own listener, so the browser calls this one after
// it.
addEventListener('hashchange', ({ newURL }) => {
  reportedAddress = newURL;
});

/** Waits until the browser has reported the latest change of the address. */
const untilReported = () => vi.waitFor(() => expect(reportedAddress).toBe(location.href));

beforeEach(async () => {
  HashManager.setHash({ WORKSPACE_ID: 'A', tabId: '2', incId: '' });
  await untilReported();
  // Forgets the event of the setup, so the tests count only their own.
  updated.mockClear();
});

afterEach(async () => {
  options.workspace.forceReloadWorkspace = false;
  launchState.disableWSLaunch = false;
  HashManager.setHash();
  await untilReported();
});

it('announces where the user is, once for each change', async () => {
  expect(location.hash).toBe('#WORKSPACE_ID=A&tabId=2');
  HashManager.setHash({ WORKSPACE_ID: 'A', tabId: '2' });
  await untilReported();
  expect(updated).not.toHaveBeenCalled();
  HashManager.setHash({ WORKSPACE_ID: 'B' });
  // The data follows the browser's report, not the call, so it still names A here.
  expect(HashManager.getHashData().WORKSPACE_ID).toBe('A');
  await untilReported();
  // The new address names no tab, yet the data keeps `tabId` from the one before.
  expect(updated.mock.calls).toEqual([[{ WORKSPACE_ID: 'B', tabId: '2' }]]);
});

it('knows which pairs have opened a screen, whatever earlier addresses said', async () => {
  HashManager.setHash({ WORKSPACE_ID: 'B' });
  await untilReported();
  nameInAddress({ LAYOUT_ID: 'L1' }, true);
  expect(location.hash).toBe('#WORKSPACE_ID=B&tabId=2&LAYOUT_ID=L1');
  await untilReported();
  expect({ ...HashManager.getOpeningPairs() }).toEqual({ WORKSPACE_ID: 'B' });
});

it('opens a screen again only when it is asked for by itself', async () => {
  options.workspace.forceReloadWorkspace = true;
  const shown = { WORKSPACE_ID: 'A', tabId: '2' };
  HashManager.setHash(shown);
  // Writing an equal hash would cause no `hashchange`, so the added `reload` makes the address
  // differ.
  expect(location.hash).toBe('#WORKSPACE_ID=A&tabId=2&reload');
  await untilReported();
  expect(HashManager.updateHash(shown)).toBe(false);
  HashManager.setHash(shown);
  // The address now ends in `reload`, so the plain form is itself a change and opens the screen
  // again.
  expect(location.hash).toBe('#WORKSPACE_ID=A&tabId=2');
  HashManager.setHash();
  HashManager.setHash();
  expect(location.hash).toBe('');
});

it('a screen that is asked for twice at once opens once', async () => {
  options.workspace.forceReloadWorkspace = true;
  HashManager.setHash({ WORKSPACE_ID: 'B' });
  // The first call is still pending, so this one counts as a double tap and adds no `reload`.
  HashManager.setHash({ WORKSPACE_ID: 'B' });
  expect(location.hash).toBe('#WORKSPACE_ID=B');
  await untilReported();
  expect(updated).toHaveBeenCalledOnce();
});

it('a layout names itself in the address, and the workspace stays open', async () => {
  nameInAddress({ LAYOUT_ID: 'L1' }, false);
  nameInAddress({ LAYOUT_ID: 'L2' }, false);
  expect(location.hash).toBe('#WORKSPACE_ID=A&tabId=2&LAYOUT_ID=L2');
  await untilReported();
  // Two changes give one event, since the router skips a report whose URL is no longer the current
  // one.
  expect(updated).toHaveBeenCalledOnce();
  launchState.disableWSLaunch = false;
  nameInAddress({ LAYOUT_ID: 'L2' }, false);
  expect(launchState.disableWSLaunch).toBe(false);
});

it('the layout that opens with its workspace is no step of its own on the way back', async () => {
  const steps = history.length;
  nameInAddress({ LAYOUT_ID: 'L1' }, true);
  expect(location.hash).toBe('#WORKSPACE_ID=A&tabId=2&LAYOUT_ID=L1');
  await untilReported();
  expect(history.length).toBe(steps);
  expect(updated).toHaveBeenCalledOnce();
  HashManager.setHash();
  await untilReported();
  nameInAddress({ LAYOUT_ID: 'L1' }, true);
  expect(location.hash).toBe('');
});

// If the workspace comes first, its pending screen makes the layout's update return false. If it
// comes second, `setHash` overwrites the address and drops the pending detail.
it.each([
  ['before', () => HashManager.setHash({ WORKSPACE_ID: 'B' }), () => {}],
  ['after', () => {}, () => HashManager.setHash({ WORKSPACE_ID: 'B' })],
])('a way to another workspace wins, taken just %s a layout opens', async (_, before, after) => {
  before();
  nameInAddress({ LAYOUT_ID: 'L1' }, false);
  after();
  expect(location.hash).toBe('#WORKSPACE_ID=B');
  expect(launchState.disableWSLaunch).toBe(false);
  await untilReported();
  expect(updated).toHaveBeenCalledOnce();
});

it('a link leads to its screen although a layout has just named itself', async () => {
  nameInAddress({ LAYOUT_ID: 'L1' }, true);
  // Goes past `HashManager`, so the reported hash differs from the one it wrote last, and the
  // change counts as a step of the user.
  location.assign('#WORKSPACE_ID=B');
  await untilReported();
  expect(updated.mock.calls).toEqual([[{ WORKSPACE_ID: 'B', tabId: '2' }]]);
  expect(launchState.disableWSLaunch).toBe(false);
  expect({ ...HashManager.getOpeningPairs() }).toEqual({ WORKSPACE_ID: 'B' });
});
