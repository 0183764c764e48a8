/*
 * Checks when opening the notes sends a request and what the callback then receives. The held note
 * outlasts a test, so a test sets it to the text null, the mark for unread notes, to force a
 * request.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { workspaceMetadata } from '../holders/workspaceMetadata';
import { preferences } from './preferences';

const ask = () =>
  new Promise((resolve) => {
    preferences.getNotesDtl((...given) => resolve(given), null, 'config');
  });

beforeEach(() => workspaceMetadata.setControllerUrl('/notes'));

test('notes are asked for at each opening, unless they came with the preferences', async () => {
  const answer = { MESSAGE: null, NOTES_DATE: '05/07/2026 10:00:00' };
  await commands.answerRequests('/notes', { body: JSON.stringify(answer) });
  // The empty date shows that no request was made, since the prepared answer would have filled it
  // in.
  expect(await ask()).toEqual([null, 'config', '']);
  preferences.setNotesDtl('null');
  // The server's null message becomes an empty text, which is now both the held and the stored
  // note.
  expect(await ask()).toEqual(['', 'config', answer.NOTES_DATE]);
  const newer = { MESSAGE: 'Call Agra', NOTES_DATE: '06/07/2026 10:00:00' };
  await commands.answerRequests('/notes', { body: JSON.stringify(newer) });
  // The held text still equals what the server sent last, so this opening asks again.
  expect(await ask()).toEqual([newer.MESSAGE, 'config', newer.NOTES_DATE]);
  const requests = await commands.requestsSeen('/notes');
  expect(Object.fromEntries(new URLSearchParams(requests[0]?.body))).toMatchObject({
    INPUT_ACTION: 'LOAD_NOTE',
    PAGE_CODE_TYPE: 'VARNEL_NOTES',
    __LISTVIEW_REQUEST: 'Y',
  });
});

test('a failure shows the words of the server in one dialog, and the next call asks again', async () => {
  await commands.answerRequests('/notes', { status: 500, body: '{"MESSAGE": "No notes today"}' });
  preferences.setNotesDtl('null');
  const callback = vi.fn();
  for (const requests of [1, 2]) {
    preferences.getNotesDtl(callback);
    // Exactly one dialog may be open, because the notes show their own in place of the usual error
    // window.
    await vi.waitFor(() => expect(document.querySelectorAll('dialog')).toHaveLength(1));
    expect(document.querySelector('dialog')?.textContent).toContain('No notes today');
    document.querySelector('dialog button')?.dispatchEvent(new MouseEvent('click'));
    expect(document.querySelector('dialog')).toBeNull();
    // The failed request left the mark for unread notes in place, so the second round sends
    // another request.
    expect(await commands.requestsSeen('/notes')).toHaveLength(requests);
  }
  // A failure delivers nothing, so no caller can take it for an empty note.
  expect(callback).not.toHaveBeenCalled();
});
