/*
 * Drives the user's note through its menu in a browser and checks which texts reach the server and
 * which text the field shows afterwards. A test opens the note, changes it, lets the field or the
 * menu be left, and then compares the recorded save requests or the reopened text with what it
 * expects. Timing is controlled by holding an answer and calling the returned function later, so
 * that loads and saves overlap in a chosen order. The setup before each test has to come first,
 * since the helpers depend on its market and its button.
 */
import '#modules/FORM_FRAMEWORK';
import '#modules/ext_FORM_COMPONENTS';
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { notesForm } from '#desktop/notes/notesForm';
import { Menu } from '#desktop/toolkit/menu/menu';
import '#desktop/windows/dialog';
import { ajax } from '#core/server/ajax';
import { notesRequest } from '#metadata/preferences/notes';
import { preferences } from '#metadata/preferences/preferences';
import { type Market, openMarket } from '../market/market';

/**
 * A locator is resolved anew at each use, so this constant serves every menu that a test opens.
 */
const note = page.getByRole('textbox', { name: 'Your note' });
const saving = { INPUT_ACTION: 'SAVE_NOTE' };
const loading = { INPUT_ACTION: 'LOAD_NOTE' };

let market: Market;

/** Opens the user's note, in a menu below a button. */
async function openNotes(): Promise<void> {
  const menu = new Menu({ once: true });
  // The id is that of the button which the setup adds to the page.
  preferences.getNotesDtl(notesForm, null, { menu, id: 'notes' });
  await expect.element(note).toBeVisible();
}

async function closeNotes(): Promise<void> {
  await userEvent.keyboard('{Escape}');
  // Without this wait, a reopening right afterwards could still find the old text box.
  await expect.element(note).not.toBeInTheDocument();
}

/** Closing the menu counts as leaving the text. */
async function write(text: string): Promise<void> {
  await openNotes();
  await userEvent.fill(note, text);
  // Only the closing is awaited, not the answer to the save, so a test can write several texts
  // while a save is held.
  await closeNotes();
}

/** Stores a note as another device does. */
async function writeElsewhere(MESSAGE: string): Promise<void> {
  // The request bypasses the form, so an open note learns of this text only from a later answer of
  // the server.
  ajax({ params: { ...notesRequest('SAVE_NOTE'), MESSAGE }, sentForms: [] });
  await market.untilAnswered();
}

beforeEach(async () => {
  await page.viewport(1280, 800);
  market = await openMarket({}, 'desk1');
  // The preferences object outlives a single test, so the note kept by the one before is
  // overwritten here.
  preferences.setNotesDtl('null');
  const button = Object.assign(document.createElement('button'), { id: 'notes' });
  document.body.append(button);
  onTestFinished(() => button.remove());
  // Otherwise the window would get the focus only during the test, and load the note once more.
  await userEvent.click(button);
});

test('a note is saved when the menu closes, and the newest text is the last to go out', async () => {
  await openNotes();
  await expect.element(note).toHaveValue('Call Nagpur');
  await closeNotes();
  const release = await market.hold(saving);
  // The first text goes out and its answer is held. The next two are written meanwhile and must
  // wait, so only one request exists until the release.
  for (const text of ['Call Pune', 'Call Agra', '']) await write(text);
  expect(await market.requests(saving)).toHaveLength(1);
  await release();
  const sent = await market.untilRequested(saving, 2);
  // "Call Agra" was replaced before its turn and is skipped. The empty text is a real change and
  // must be sent, so it may not be treated as "nothing to save".
  expect(sent.map(({ fields }) => fields.MESSAGE)).toEqual(['Call Pune', '']);
  await market.untilAnswered();
  await openNotes();
  await expect.element(note).toHaveValue('');
  await closeNotes();
});

test('a note that cannot be saved is kept, and goes out again when the user next leaves it', async () => {
  const endFailure = await market.answer(saving, { status: 500 });
  await openNotes();
  // Taken before the failure and compared below: a save that fails must leave the time of the last
  // update as it was.
  const time = preferences.getLastUpdateNotesDtlTime();
  await userEvent.fill(note, 'Call Pune');
  await closeNotes();
  const message = page.getByRole('dialog', { name: 'Error' });
  await expect.element(message).toHaveTextContent('could not answer');
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  await openNotes();
  // The server has answered the save with status 500, so this text can only come from what the
  // page has kept.
  await expect.element(note).toHaveValue('Call Pune');
  expect(preferences.getLastUpdateNotesDtlTime()).toBe(time);
  // The failure has to end before the menu closes, because the closing sends the text again.
  await endFailure();
  await closeNotes();
  const [, again] = await market.untilRequested(saving, 2);
  expect(again?.fields.MESSAGE).toBe('Call Pune');
  await market.untilAnswered();
  // A note without changes is not sent.
  await openNotes();
  await closeNotes();
  expect(await market.requests(saving)).toHaveLength(2);
});

test('a note from another device is there at the next opening', async () => {
  await write('Call Pune');
  await market.untilRequested(saving);
  await market.untilAnswered();
  await market.answer(loading, { json: { MESSAGE: 'Call Agra' } });
  await openNotes();
  await expect.element(note).toHaveValue('Call Agra');
  await closeNotes();
  // A loaded text is not a change by the user, so closing the note must not send "Call Agra" back.
  expect(await market.requests(saving)).toHaveLength(1);
});

test('a note that has changed in another window is shown anew, unless the user is writing here', async () => {
  await openNotes();
  await market.answer(loading, { json: { MESSAGE: 'Call Agra' } });
  // The focus event of the window makes an open note load again.
  dispatchEvent(new Event('focus'));
  await expect.element(note).toHaveValue('Call Agra');
  // The second load is held so that its answer, "Call Agra", arrives after the user has typed. It
  // must not replace "Call Pune".
  const release = await market.hold(loading);
  dispatchEvent(new Event('focus'));
  await userEvent.fill(note, 'Call Pune');
  await release();
  await market.untilAnswered();
  await expect.element(note).toHaveValue('Call Pune');
  await closeNotes();
  const sent = await market.untilRequested(saving);
  expect(sent.map(({ fields }) => fields.MESSAGE)).toEqual(['Call Pune']);
  await market.untilAnswered();
});

test('a note whose first answer was lost is not taken for that of another device', async () => {
  const endLoss = await market.answer(saving, { lost: true });
  await write('Call Pune');
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  await endLoss();
  await write('Call Pune and Agra');
  await market.untilRequested(saving, 3);
  await market.untilAnswered();
  await openNotes();
  // The text stands alone, on one line. Had the lost "Call Pune" been taken for another device's
  // note, the two could have been merged line by line, as in the test with "Call Agra today".
  await expect.element(note).toHaveValue('Call Pune and Agra');
  await closeNotes();
});

test('a note that is saved while an earlier one is loading is there at the next opening', async () => {
  await openNotes();
  // Only one load gets this older text. The reopening at the end is answered without it.
  const releaseLoad = await market.hold(loading, { json: { MESSAGE: 'Call Nagpur' }, times: 1 });
  dispatchEvent(new Event('focus'));
  await userEvent.fill(note, 'Call Pune');
  const releaseSave = await market.hold(saving);
  await closeNotes();
  await market.untilRequested(saving);
  // The order matters: the older text arrives while the newer one is still being saved, and must
  // not be kept as the latest state.
  await releaseLoad();
  await releaseSave();
  await market.untilAnswered();
  await openNotes();
  await expect.element(note).toHaveValue('Call Pune');
  await closeNotes();
});

test('what another device has written stays when a note is opened again and changed before its answer', async () => {
  await openNotes();
  await writeElsewhere('Call Nagpur\nCall Pune');
  // Held until the user has typed, so the newer text arrives when the field already has a change
  // of its own.
  const showNewer = await market.hold(loading);
  dispatchEvent(new Event('focus'));
  await userEvent.fill(note, 'Call Nagpur\nCall Agra');
  await showNewer();
  await market.untilAnswered();
  // With the first save held, the second text is written before the page knows how the first one
  // was merged.
  const release = await market.hold(saving);
  await closeNotes();
  await write('Call Nagpur\nCall Agra today');
  await release();
  await market.untilAnswered();
  await openNotes();
  // Both sides started from "Call Nagpur". The other device added "Call Pune", and this page added
  // "Call Agra", then made it "Call Agra today". The merged note has each added line once, without
  // the intermediate "Call Agra".
  await expect.element(note).toHaveValue('Call Nagpur\nCall Pune\nCall Agra today');
  await closeNotes();
});

test('a text that has all lines from another device is not taken for a third one', async () => {
  await openNotes();
  await writeElsewhere('Call Nagpur\nCall Pune');
  const release = await market.hold(saving);
  await userEvent.fill(note, 'Call Nagpur\nCall Pune\nCall Agra');
  // Leaving the field starts a save while the menu stays open, so the next text can be typed
  // before the answer.
  note.element().blur();
  await userEvent.fill(note, 'Call Nagpur\nCall Pune\nCall Agra today');
  await release();
  await market.untilAnswered();
  await closeNotes();
  await market.untilAnswered();
  await openNotes();
  // The typed text already holds both lines of the other device. A wrong merge would show in a
  // repeated line or a leftover "Call Agra".
  await expect.element(note).toHaveValue('Call Nagpur\nCall Pune\nCall Agra today');
  await closeNotes();
});

test('whoever presses twice while the note is loading gets one form', async () => {
  // The load is held so that both calls come before its answer.
  const release = await market.hold(loading);
  for (const menu of [new Menu({ once: true }), new Menu({ once: true })]) {
    preferences.getNotesDtl(notesForm, null, { menu, id: 'notes' });
  }
  await release();
  await market.untilAnswered();
  // The locator accepts a single match only, so a second form would fail here.
  await expect.element(note).toBeVisible();
  await closeNotes();
});
