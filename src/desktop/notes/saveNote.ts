import { showDialog } from '#core/dialogs/dialog';
import { systemErrorText } from '#core/dialogs/errorWindow';
import { ajax } from '#core/server/ajax';
import { outcomeOfRecord } from '#core/server/outcome';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { noteStored, notesRequest, readNotesAnswer } from '#metadata/preferences/notes';
import { preferences } from '#metadata/preferences/preferences';

interface SaveAnswer {
  JSON_MAP?: { NOTES_DATE?: string };
}

interface Save {
  text: string;
  onSaved(time: string): void;
}

let isSaving = false;
let next: Save | undefined;
let hasFailed = false;

/** Says whether the last text of the user couldn't be saved. */
export const isNoteUnsaved = () => hasFailed;

function showFailure(): void {
  hasFailed = true;
  showDialog({
    ...{ dialogType: 'ERROR', cls: 'portal_pos_btn' },
    title: frameworkText('LBL_ERROR'),
    message: VRB.getFWBundleValue('NOTES_ERROR') || systemErrorText(),
  });
}

function send({ text, onSaved }: Save): void {
  const params = { ...notesRequest('SAVE_NOTE'), MESSAGE: text };
  isSaving = true;
  ajax({
    params,
    isChange: true,
    // The user goes on with the form below the notes.
    sentForms: [],
    success(given: unknown) {
      const answer = readNotesAnswer<SaveAnswer>(given);
      if (outcomeOfRecord(answer) !== 'done') {
        showFailure();
        return;
      }
      hasFailed = false;
      noteStored(text);
      const time = answer.JSON_MAP?.NOTES_DATE;
      if (!time) return;
      preferences.setLastUpdateNotesDtlTime(time);
      onSaved(time);
    },
    // The dialog below replaces the usual messages. Nothing is booked twice, since the next save sends the whole note.
    invokeFailure: () => false,
    failure: showFailure,
    complete() {
      isSaving = false;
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
export function saveNote(text: string, onSaved: Save['onSaved']): void {
  preferences.setNotesDtl(text);
  if (isSaving) next = { text, onSaved };
  else send({ text, onSaved });
}
