import { Observable } from '#core/events/observable';
import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { saveNote } from './saveNote';

/** Saves the user's note with each change. It has no button for that. */
export class NotesListener extends Observable {
  readonly fm: FormManager;

  constructor({ fm }: { fm: FormManager }) {
    super();
    this.fm = fm;
  }

  registerHandlers(): void {
    const { fm } = this;
    fm.registerHandler(VFEC.PRE_INITIALIZE, () => ({ MESSAGE: { mode: 'edit' } }));
    fm.registerHandler(VFEC.CHANGE, 'MESSAGE', (_form, _event, itemId: string, value: unknown) => {
      fm.clearInvalid(itemId);
      const showTime = fm.whileAlive((time: string) =>
        fm.model.setValue('LAST_UPDATED_DATE', time),
      );
      saveNote(String(value ?? ''), showTime);
    });
  }
}

VFLR.registerListener('NOTESFORM', NotesListener);
publish('varnel.form.listeners.NOTESFORM', NotesListener);
