import { form, item } from '../../builders/forms';
import { displayTime } from '../../core/indiaTime';
import type { Context } from '../../core/marketplace';
import { inUserFormat } from '../../core/startUp/formats';
import { perUser } from '../../core/state';
import type { Fields } from '../../core/transport/request';

/** At the start every note has one line. */
const noteOf = perUser(({ now }) => ({
  MESSAGE: 'Call Nagpur',
  NOTES_DATE: displayTime(now()),
}));

export function readNote(_: Fields, context: Context) {
  const note = noteOf(context);
  return { ...note, NOTES_DATE: inUserFormat(note.NOTES_DATE, context.settings) };
}

/** A user has one note, and each change sends the whole text. */
export function keepNote({ MESSAGE = '' }: Fields, context: Context) {
  const NOTES_DATE = displayTime(context.now());
  Object.assign(noteOf(context), { MESSAGE, NOTES_DATE });
  return { JSON_MAP: { NOTES_DATE: inUserFormat(NOTES_DATE, context.settings) } };
}

export const notesForm = form(
  'NOTESFORM',
  [
    item('MESSAGE', 'TEXTAREA', { plainLbl: 'Your note', maxLength: '2000' }),
    item('LAST_UPDATED_DATE', 'DISPLAYFIELD', { plainLbl: 'Last change' }),
  ],
  { sync: 'never' },
);
