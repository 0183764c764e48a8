import { form, item } from '../../builders/forms';
import { displayTime } from '../../core/indiaTime';
import type { Context } from '../../core/marketplace';
import { inUserFormat } from '../../core/startUp/formats';
import { perUser } from '../../core/state';
import type { Fields } from '../../core/transport/request';
import { isOlder, olderReason, versionOf } from '../../core/versions';

/** At the start every note has one line. */
const noteOf = perUser(({ now }) => ({
  MESSAGE: 'Call Nagpur',
  NOTES_DATE: displayTime(now()),
}));

export function readNote(_: Fields, context: Context) {
  const note = noteOf(context);
  return {
    ...note,
    NOTES_DATE: inUserFormat(note.NOTES_DATE, context.settings),
    ...versionOf(note.MESSAGE),
  };
}

/**
 * A user has one note, and each change sends the whole text. If another device has changed it meanwhile, the app gets that
 * note, and sends both texts.
 */
export function keepNote({ MESSAGE = '', VERSION: version }: Fields, context: Context) {
  const note = noteOf(context);
  if (isOlder({ version, stored: note.MESSAGE, next: MESSAGE })) {
    return { success: 'false', ERR_MESS: olderReason('The note'), NOTE: readNote({}, context) };
  }
  Object.assign(note, { MESSAGE, NOTES_DATE: displayTime(context.now()) });
  const { NOTES_DATE, VERSION } = readNote({}, context);
  return { JSON_MAP: { NOTES_DATE, VERSION } };
}

export const notesForm = form(
  'NOTESFORM',
  [
    item('MESSAGE', 'TEXTAREA', { plainLbl: 'Your note', maxLength: '2000' }),
    item('LAST_UPDATED_DATE', 'DISPLAYFIELD', { plainLbl: 'Last change' }),
  ],
  { sync: 'never' },
);
