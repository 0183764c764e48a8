/*
 * Checks in a real browser how the router reads, writes and announces addresses, with and without
 * a key, and how the crumbs follow. The tests share one router, one history of pairs and one map
 * of crumbs, so their order matters. `go` changes the address and waits for the browser's event,
 * after which `updated` holds what the router has announced. The hooks empty the address before
 * each test and take the key away after it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { CommManager } from '#core/bus/commManager';
import { MessageBus } from '#core/bus/messageBus';
import { ready, whenReady } from '#core/startup/ready';
import { namesScreen } from '#kit/layouts/addressCipher';
import { hashKey } from '#metadata/holders/hashKey';
import { BreadCrumbManager } from './breadCrumbs';
import { HashManager, hashOf } from './router';

const updated = vi.fn();
// The copy keeps the pairs as they were announced. A mock stores only a reference, and one test
// changes the live object.
CommManager.registerHandler('hashupdated', 'test', undefined, (data) => updated({ ...data }));

/** Waits until the browser has reported a change of the address. */
async function go(change: () => void): Promise<void> {
  // Once started, the router has the earlier listener, so it has handled the change when this
  // promise resolves. A change that leaves the hash as it is fires no event, and the wait would
  // not end.
  const reported = new Promise((resolve) =>
    addEventListener('hashchange', resolve, { once: true }),
  );
  change();
  await reported;
}
const open = (hash: string) =>
  go(() => {
    location.hash = hash;
  });

const crumbs = () =>
  [...document.querySelectorAll('.CRUMBS a.history-items')].map((link) => [
    link.textContent,
    link.getAttribute('href'),
  ]);

beforeEach(async () => {
  document.body.innerHTML = '<ol class="CRUMBS"></ol>';
  // An empty address opened again would report nothing and hang here. The mock is cleared
  // afterwards, since this change is announced too.
  if (location.hash !== '') await open('');
  updated.mockClear();
});

// The text 'null' counts as no key, so the next test has plain addresses again.
afterEach(() => hashKey.initalize({ PASSWORD: 'null' }));

// This one has to run first: the router starts once.
it('the app waits until the start-up scripts have brought the key', async () => {
  const started = vi.fn();
  whenReady(started);
  ready();
  await open('WORKSPACE_ID=A');
  expect(HashManager.getHashData()).toEqual({});
  expect(started).not.toHaveBeenCalled();
  MessageBus.publish('vq.hybrid.lazyChanges');
  // The first message unsubscribes the router, so a second one must not announce the address
  // again.
  MessageBus.publish('vq.hybrid.lazyChanges');
  expect(started).toHaveBeenCalledOnce();
  expect(updated.mock.calls).toEqual([[{ WORKSPACE_ID: 'A' }]]);
});

it('remembers the pairs of earlier addresses, and knows those of this one', async () => {
  await open('WORKSPACE_ID=A&LAYOUT_ID=L1&a=b=c&x');
  await open('WORKSPACE_ID=B&town=New Delhi&rate=5%&odd=%E0%A4');
  expect(HashManager.getHashData()).toMatchObject({ WORKSPACE_ID: 'B', LAYOUT_ID: 'L1', a: 'b' });
  // The browser turns the space into %20, which is decoded again. The lone percent sign has no
  // code, and %E0%A4 is an incomplete character, so both stay.
  expect(HashManager.getOpeningPairs()).toEqual({
    WORKSPACE_ID: 'B',
    town: 'New Delhi',
    rate: '5%',
    odd: '%E0%A4',
  });
  // An address without pairs also drops the remembered ones: LAYOUT_ID is gone, and `empty` stands
  // in their place.
  await open('');
  expect(updated).toHaveBeenLastCalledWith({ empty: true });
  expect(HashManager.getOpeningPairs()).toEqual({});
  await open('WORKSPACE_ID=C');
  expect(updated).toHaveBeenLastCalledWith({ empty: true, WORKSPACE_ID: 'C' });
});

it('writes each pair in its order, also one without a value', async () => {
  await go(() => HashManager.setHash({ WORKSPACE_ID: 'A', X: '' }));
  expect(location.hash).toBe('#WORKSPACE_ID=A&X=');
  let hasChanged = false;
  await go(() => {
    hasChanged = HashManager.updateHash({ LAYOUT_ID: 'L2' });
  });
  expect(hasChanged).toBe(true);
  expect(location.hash).toBe('#empty=true&WORKSPACE_ID=A&X=&LAYOUT_ID=L2');
  // The merged pairs give the text that the address has already, so no event follows and `go`
  // would wait in vain.
  expect(HashManager.updateHash({ LAYOUT_ID: 'L2' })).toBe(false);
});

it('parses and announces the same address each time that it is told', () => {
  const told = () => CommManager.raiseEvent('hashchange', '#WORKSPACE_ID=A');
  told();
  HashManager.getHashData().P_TITLE = ' ';
  expect(HashManager.getHashData().P_TITLE).toBe(' ');
  told();
  expect(updated).toHaveBeenCalledTimes(2);
  expect(HashManager.getHashData().P_TITLE).toBeUndefined();
});

it('with a key nobody reads the address, and nobody writes one by hand', async () => {
  hashKey.initalize({ PASSWORD: 'secret' });
  await go(() => HashManager.setHash({ WORKSPACE_ID: 'A', share: '50%25' }));
  expect(location.hash).not.toMatch(/WORKSPACE_ID|share/);
  expect(HashManager.getOpeningPairs()).toEqual({ WORKSPACE_ID: 'A', share: '50%25' });
  const address = location.hash;
  HashManager.setHash({ WORKSPACE_ID: 'A', share: '50%25' });
  expect(location.hash).toBe(address);
  updated.mockClear();
  // The same pairs in a new cipher text do change the address, but the router compares the
  // deciphered texts and stays silent.
  await open(hashOf({ WORKSPACE_ID: 'A', share: '50%25' }));
  expect(location.hash).not.toBe(address);
  expect(updated).not.toHaveBeenCalled();
  // A plain address can't be deciphered while a key is set, so it counts as empty.
  await open('WORKSPACE_ID=B');
  expect(updated).toHaveBeenLastCalledWith({ empty: true });
  await open(hashOf({ WORKSPACE_ID: 'C' }));
  expect(HashManager.getOpeningPairs()).toEqual({ WORKSPACE_ID: 'C' });
  expect([location.hash, '#top'].map(namesScreen)).toEqual([true, false]);
});

it('shows the way to the workspace that the address names', async () => {
  BreadCrumbManager.registerCrumbs('OFFERS', [
    { LABEL: '<i>Suppliers</i>', WORKSPACE_ID: 'SUPPLIERS' },
    { LABEL: 'undefined', WORKSPACE_ID: 'SUPPLIERS' },
    {},
    { LABEL: 'Offers' },
  ]);
  expect(crumbs()).toEqual([]);
  await open('WORKSPACE_ID=OFFERS');
  const shown = [
    ['<i>Suppliers</i>', '#WORKSPACE_ID=SUPPLIERS'],
    ['Offers', null],
  ];
  expect(crumbs()).toEqual(shown);
  // An empty list is ignored, and the registered crumbs stay.
  BreadCrumbManager.registerCrumbs('OFFERS', []);
  await open('WORKSPACE_ID=LISTS&RELOAD_FLAG=N');
  expect(crumbs()).toEqual(shown);
  // The flag of the previous address is still in the history, but only this address's own pairs
  // decide, so the crumbs are drawn anew.
  await open('WORKSPACE_ID=LISTS');
  expect(crumbs()).toEqual([]);
  BreadCrumbManager.registerCrumbs('LISTS', [{ LABEL: 'Lists' }]);
  expect(crumbs()).toEqual([['Lists', null]]);
});
