import { showDialog } from '#core/dialogs/dialog';
import { ajax } from '#core/server/ajax';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { decode } from '#core/values/encoding';
import { isString } from '#core/values/kinds';
import { type Versioned, versionOf } from '#core/values/recordVersions';
import { settingHolder, unset } from './settingHolder';

type NotesCallback = (notes: string | null, config: unknown, lastUpdate: string) => void;

/** The note as the server has stored it. */
export interface StoredNote extends Versioned {
  /** Null if the user has never written a note. */
  MESSAGE?: string | null;
  NOTES_DATE?: string | null;
}

/** The server returns this text for notes that it has not read yet. */
const unreadNotes = 'null';

const held = settingHolder({
  getNotesDtl: unset<string>(),
  getLastUpdateNotesDtlTime: '',
  getParams: '' as unknown,
});

/** Returns the fields that all requests about the notes have. */
export const notesRequest = (INPUT_ACTION: string) => ({
  PAGE_CODE_TYPE: 'VARNEL_NOTES',
  INPUT_PRODUCT: 'VARNEL',
  INPUT_ACTION,
  INPUT_FUNCTION_CODE: 'NOTES',
  INPUT_SUB_PRODUCT: 'VARNEL',
  PRODUCT_NAME: 'VARNEL',
  __LISTVIEW_REQUEST: 'Y',
});

/** The server may answer with a text. */
export const readNotesAnswer = <Answer = StoredNote>(answer: unknown) =>
  (isString(answer) ? decode(answer) : answer) as Answer;

function showFailure({ responseText }: XMLHttpRequest): void {
  showDialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'YES_NO',
    title: frameworkText('LBL_ERROR', 'Error'),
    message: messageOf(responseText) || VRB.getFWBundleValue('SYSERROR'),
  });
}

/** After an error, the answer may have any form. */
function messageOf(responseText: string): string | null | undefined {
  try {
    return readNotesAnswer(responseText)?.MESSAGE;
  } catch {
    return undefined;
  }
}

/** What the server had stored when it was last heard of. By now, the user may have changed it on another device. */
let storedNote: string | undefined;

/**
 * The version on which the held text is based. It is an object, and all that the user makes of the text shares it: they may
 * write more, or open the note again, before the answer to a save brings the version that the next one needs. Each text from
 * elsewhere has an object of its own, so that no form replaces a text that it hasn't shown.
 */
let basis: Versioned = {};

export const noteBasis = (): Versioned => basis;

/** Keeps the text for the next opening, together with its basis. */
export function holdNote(text: string, basisOfText: Versioned): void {
  held.setNotesDtl(text);
  basis = basisOfText;
}

/** Call this with what the server has stored from another window or device. */
export function noteRead(note: StoredNote): void {
  storedNote = note.MESSAGE ?? '';
  holdNote(storedNote, versionOf(note));
}

/** Call this once a note is saved, so that the next opening asks for it again. */
export function noteStored(note: string): void {
  // If the note came with the preferences, the server may not send it on request.
  if (storedNote !== undefined) storedNote = note;
}

/**
 * The user's personal notes. Each opening asks the server for them, unless it lacks what the user has written last, or
 * has sent the notes with the preferences.
 */
export const notes = {
  ...held,
  getNotesDtl(callback: NotesCallback, scope?: unknown, config?: unknown): void {
    const deliver = () =>
      callback.call(scope, held.getNotesDtl(), config, held.getLastUpdateNotesDtlTime());
    const note = held.getNotesDtl();
    if (note !== unreadNotes && note !== storedNote) {
      deliver();
      return;
    }
    ajax({
      params: notesRequest('LOAD_NOTE'),
      // Whoever writes below an empty answer would replace the stored note.
      mustHave: 'content',
      success(answer) {
        // What the user has written meanwhile is newer.
        if (held.getNotesDtl() === note) {
          const stored = readNotesAnswer(answer);
          noteRead(stored);
          held.setLastUpdateNotesDtlTime(stored.NOTES_DATE ?? '');
        }
        deliver();
      },
      // The dialog below replaces the usual error window.
      invokeFailure: () => false,
      failure: showFailure,
    });
  },
};
