/*
 * Runs stores through the real request code and load masks, with the answers of '/records'
 * scripted by browser commands. Each test queues its answers before it opens the store, because
 * `autoLoad` sends the request from the constructor. A held answer lets a test wait for the
 * request, then reload or destroy the store, and only then release the answer.
 */
import { expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { untilRequested } from '#test/waiting';
import { VQLOADMASKMANAGER } from '../masks/loadMaskManager';
import { defaultWorkspace } from '../needs';
import { vq } from '../root';
import { idsOf, listAnswer, openStore, recordsOf } from './fixtures';

test('a reload wins over the slow answer of an earlier load', async () => {
  vq.workspace = { metadata: { ...defaultWorkspace, getController: () => '/records' } };
  await commands.answerRequests(
    '/records',
    { body: JSON.stringify(listAnswer(recordsOf('old', 'old too'), 2)), held: true },
    { body: JSON.stringify(listAnswer(recordsOf('new'), 1)) },
  );
  const { store, load } = openStore({ autoLoad: true });
  await untilRequested('/records');
  store.reload();
  expect(VQLOADMASKMANAGER.loadMaskRequestQueue).toHaveLength(2);
  await vi.waitFor(() => expect(load).toHaveBeenCalled());
  // The reload's answer has taken its mask away. The mask left belongs to the held request, which
  // a reload outdates but does not abort.
  expect(VQLOADMASKMANAGER.loadMaskRequestQueue).toHaveLength(1);
  await commands.releaseAnswers('/records');
  await vi.waitFor(() => expect(VQLOADMASKMANAGER.loadMaskRequestQueue).toEqual([]));
  // The empty queue proves that the old answer has arrived, so one "load" means it was dropped.
  expect(load).toHaveBeenCalledTimes(1);
  expect(idsOf(store.records)).toEqual(['new']);
});

test.each([
  { name: 'an answer without a body', body: '' },
  { name: 'an error of the server', body: '{"TRANSACTION_ERROR":"Refused"}' },
])('$name is a failed load, not an empty list', async ({ body }) => {
  vq.workspace = { metadata: { ...defaultWorkspace, getController: () => '/records' } };
  await commands.answerRequests('/records', { body });
  const loadfailed = vi.fn();
  const { store } = openStore({ autoLoad: true, listeners: { loadfailed } });
  await vi.waitFor(() => expect(loadfailed).toHaveBeenCalledOnce());
  // Were this true, a total of 0 would make `holdsAll` stop further requests.
  expect(store.loadedOnce).toBe(false);
  const dialog = document.querySelector('dialog[open]');
  expect(dialog).not.toBeNull();
  // The document is shared, and the next test expects no open dialog.
  dialog?.remove();
});

test('a load that fails after its store has ended shows no error', async () => {
  vq.workspace = { metadata: { ...defaultWorkspace, getController: () => '/records' } };
  await commands.answerRequests('/records', { drop: true, held: true });
  const { store } = openStore({ autoLoad: true });
  await untilRequested('/records');
  store.destroy();
  await commands.releaseAnswers('/records');
  await vi.waitFor(() => expect(VQLOADMASKMANAGER.loadMaskRequestQueue).toEqual([]));
  expect(document.querySelector('dialog[open]')).toBeNull();
});
