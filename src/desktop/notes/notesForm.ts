import { publish } from '#core/registries/publish';
import type { FormManager } from '#forms/manager/formManager';
import { withForm } from '#kit/launching/withForm';
import { focusWhenDrawn } from '../formContainers/focusWhenDrawn';
import type { Item } from '../toolkit/base/container';
import type { Menu } from '../toolkit/menu/menu';
import { Panel } from '../toolkit/panel/panel';
import './notes.css';

interface NotesTarget {
  /** Made for this opening only. */
  menu: Menu;
  /** The element at which the menu opens, or its id. */
  id: string | Element;
}

/** The menu with the note on show. */
let shown: Menu | undefined;

/** Opens the form with the user's note. `getNotesDtl` of the preferences loads the note, and then calls this. */
export function notesForm(note: string | null, target?: unknown, lastUpdate?: string): void {
  if (!target) return;
  const { menu, id } = target as NotesTarget;
  // The arrow keys are for the text, not for the menu.
  menu.keys = false;
  const form = {
    formId: 'NOTESFORM',
    mode: 'edit',
    modelData: { MESSAGE: note ?? '', LAST_UPDATED_DATE: lastUpdate || '--' },
  } as const;
  const show = menu.whileAlive((fm: FormManager) => {
    // The user may have pressed twice while the note was loading.
    if (shown?.hasEnded === false) {
      fm.destroy();
      menu.destroy();
      return;
    }
    shown = menu;
    const panel = new Panel({
      cls: 'notes-menu',
      header: false,
      width: 400,
      autoScroll: true,
      items: fm.getFormView() as unknown as Item,
    });
    focusWhenDrawn(fm, panel);
    menu.add(panel);
    // Destroyed only now, since the form still stores the text when the user leaves it.
    const end = () => {
      shown = undefined;
      panel.destroy();
    };
    menu.on('hide', end, undefined, { single: true });
    menu.showAt(id);
  });
  withForm(form, ['FORM_FRAMEWORK'], show);
}

publish('varnel.form.notesForm', notesForm);
