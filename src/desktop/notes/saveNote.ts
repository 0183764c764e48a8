import { showDialog } from '#core/dialogs/dialog';
import { systemErrorText } from '#core/dialogs/errorWindow';
import { ajax } from '#core/server/ajax';
import { outcomeOfRecord } from '#core/server/outcome';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { type Versioned, versionOf } from '#core/values/recordVersions';
import {
  holdNote,
  noteBasis,
  noteRead,
  noteStored,
  notesRequest,
  readNotesAnswer,
  type StoredNote,
} from '#metadata/preferences/notes';
import { preferences } from '#metadata/preferences/preferences';

interface SaveAnswer {
  JSON_MAP?: { NOTES_DATE?: string } & Versioned;
  /** What another window or device has stored since the note was read here. Then this save is refused. */
  NOTE?: StoredNote;
}

interface Save {
  text: string;
  /** What `noteBasis` returned for the text that the user has changed. */
  basis: Versioned;
  /** Called with the text that the server has now. It also has what was written elsewhere. */
  onSaved(text: string, time?: string): void;
}

let isSaving = false;
let next: Save | undefined;
/** The last text of the user, if no answer says that it is saved. */
let unsaved: string | undefined;

export const isNoteUnsaved = () => unsaved !== undefined;

function showFailure(text: string): void {
  unsaved = text;
  showDialog({
    ...{ dialogType: 'ERROR', cls: 'portal_pos_btn' },
    title: frameworkText('LBL_ERROR'),
    message: VRB.getFWBundleValue('NOTES_ERROR') || systemErrorText(),
  });
}

/** Adds the lines that only the second text has to the first one. */
function joinNotes(first: string, second: string): string {
  const lines = first ? first.split('\n') : [];
  return [...lines, ...second.split('\n').filter((line) => line && !lines.includes(line))].join(
    '\n',
  );
}

/** Saves what the user has written once more, below the newer one from elsewhere, so that neither is lost. */
function saveBoth({ text, basis, onSaved }: Save, newer: StoredNote): void {
  const { MESSAGE, VERSION } = newer;
  const both = joinNotes(MESSAGE ?? '', text);
  // The newer text is the user's own if the answer to an earlier save was lost.
  const isOwn = MESSAGE === unsaved;
  if (isOwn || both === text) {
    basis.VERSION = VERSION;
    saveNote({ text, basis, onSaved });
    return;
  }
  noteRead(newer);
  saveNote({ text: both, basis: noteBasis(), onSaved });
}

function send(save: Save): void {
  const { text, basis, onSaved } = save;
  const params = { ...notesRequest('SAVE_NOTE'), ...versionOf(basis), MESSAGE: text };
  isSaving = true;
  let isAnswered = false;
  ajax({
    params,
    isChange: true,
    // The user goes on with the form below the notes.
    sentForms: [],
    success(given: unknown) {
      isAnswered = true;
      const answer = readNotesAnswer<SaveAnswer>(given);
      if (answer?.NOTE) {
        // A text that waits already has what this one says.
        if (!next) saveBoth(save, answer.NOTE);
        return;
      }
      if (outcomeOfRecord(answer) !== 'done') {
        showFailure(text);
        return;
      }
      unsaved = undefined;
      noteStored(text);
      const { NOTES_DATE: time, VERSION } = answer.JSON_MAP ?? {};
      basis.VERSION = VERSION;
      if (time) preferences.setLastUpdateNotesDtlTime(time);
      onSaved(text, time);
    },
    // The dialog below replaces the usual messages. Nothing is booked twice, since the next save sends the whole note.
    invokeFailure: () => false,
    failure: () => showFailure(text),
    complete() {
      isSaving = false;
      // The end of the session calls neither of the functions above, and the user may stay and sign on elsewhere.
      if (!isAnswered) unsaved = text;
      const waiting = next;
      next = undefined;
      if (waiting) send(waiting);
    },
  });
  preferences.setParams(params);
}

/**
 * Saves a note. Only one request runs at a time, since an older text could arrive after a newer one. The newest text
 * is sent next.
 */
export function saveNote(save: Save): void {
  holdNote(save.text, save.basis);
  if (isSaving) next = save;
  else send(save);
}
