import { Observable } from '#core/events/observable';
import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { listen } from '#kit/document/listen';
import { noteBasis } from '#metadata/preferences/notes';
import { preferences } from '#metadata/preferences/preferences';
import type { FormTextArea } from '../fields/textArea/formTextArea';
import { isNoteUnsaved, saveNote } from './saveNote';

/** Saves the user's note after each change, since it has no button for that. */
export class NotesListener extends Observable {
  declare readonly fm: FormManager;

  constructor({ fm }: { fm: FormManager }) {
    super();
    this.fm = fm;
  }

  registerHandlers(): void {
    const { fm } = this;
    let kept = '';
    let basis = noteBasis();
    const typed = () => (fm.findField('MESSAGE') as FormTextArea | null)?.input.value;
    const show = (note: string | null) => {
      kept = note ?? '';
      basis = noteBasis();
      fm.model.setValue('MESSAGE', kept);
    };
    fm.registerHandler(VFEC.PRE_INITIALIZE, () => {
      kept = String(fm.model.getValue('MESSAGE') ?? '');
      return { MESSAGE: { mode: 'edit' } };
    });
    fm.registerHandler(VFEC.CHANGE, 'MESSAGE', (_form, _event, itemId: string, value: unknown) => {
      fm.clearInvalid(itemId);
      // The event also comes if the user has only read the text.
      const text = String(value ?? '');
      if (text === kept && !isNoteUnsaved()) return;
      kept = text;
      const onSaved = fm.whileAlive((saved: string, time?: string) => {
        if (time) fm.model.setValue('LAST_UPDATED_DATE', time);
        if (saved !== text && typed() === text) show(saved);
      });
      saveNote({ text, basis, onSaved });
    });
    // The user may come back from another window, and have gone on with the note there. The next save here would undo that.
    listen(fm, window, 'focus', () => {
      const before = typed();
      const showNewer = fm.whileAlive((note: string | null) => {
        if (typed() === before) show(note);
      });
      preferences.getNotesDtl(showNewer);
    });
  }
}

// A script of the server may have brought its own before this module loads.
if (!VFLR.getListener('NOTESFORM')) VFLR.registerListener('NOTESFORM', NotesListener);
publish('varnel.form.listeners.NOTESFORM', NotesListener);
