/*
 * Defines the sample forms and messages of a footer and opens the one that a tapped element names.
 * footerEntries supplies the names, labels and transitions to draw, and openEntry later uses an
 * element's class as the key into the two tables. Forms go to openFormDialog, messages to
 * showDialog.
 */
import { frameworkText } from '#core/texts/frameworkText';
import type { DialogSettings } from '../../windows/dialog/dialog';
import { openFormDialog } from '../../windows/dialog/formDialog';
import { showDialog } from './showDialog';

interface FormEntry extends DialogSettings {
  formId: string;
}

/**
 * A function, so each opening looks up the title anew and gets its own object, which the variants
 * below can spread and override.
 */
const addContact = (): FormEntry => ({
  formId: 'INITIAL_FORM',
  dialogType: 'FORM',
  dialogStyle: 'OK',
  dialogId: 'addContact',
  title: frameworkText('LBL_ADD_CONTACT', 'Add Contact'),
});

const forms: Record<string, () => FormEntry> = {
  form1: addContact,
  // The spread stands first so that the later keys win: this entry keeps the type FORM and the
  // style OK but changes the form, id and title.
  form2: () => ({
    ...addContact(),
    formId: 'WUX_FILTER_FORM',
    dialogId: 'filterForm',
    title: frameworkText('LBL_SAMPLE_FILTER', 'Filter'),
  }),
  form3: () => ({
    ...addContact(),
    cssClass: 'dddddd',
    dialogWidth: '200px',
    dialogHeight: '300px',
  }),
  form4: () => ({
    ...addContact(),
    dialogType: 'WINDOW',
    cssClass: 'fullWidth',
    dialogFitTOthePage: true,
  }),
  com: addContact,
};

const confirmQuestion = () => frameworkText('MSG_SAMPLE_QUESTION', 'Do you want to confirm?');

const messages: Record<string, () => DialogSettings> = {
  confirm: () => ({
    dialogType: 'CONFIRMATION',
    title: frameworkText('LBL_CONFIRM', 'Confirm'),
    message: confirmQuestion(),
  }),
  warning: () => ({
    dialogType: 'WARNING',
    title: frameworkText('LBL_WARN', 'Warning'),
    message: confirmQuestion(),
  }),
  error: () => ({
    dialogType: 'ERROR',
    title: frameworkText('LBL_ERROR', 'Error'),
    message: frameworkText('MSG_SAMPLE_ERROR', 'System error occur'),
  }),
  message: () => ({
    dialogType: 'MESSAGE',
    title: frameworkText('LBL_MESSAGE', 'Message'),
    message: frameworkText('MSG_SAMPLE_TEXT', 'Message Text'),
  }),
};

/** The keys of the labels, in the order of the entries. */
const labels = {
  form1: 'LBL_SAMPLE_FORM',
  form2: 'LBL_SAMPLE_FILTER',
  form3: 'LBL_SAMPLE_SMALL_FORM',
  form4: 'LBL_SAMPLE_WINDOW',
  com: 'LBL_SAMPLE_TRANSITION',
  confirm: 'LBL_SAMPLE_QUESTION',
  warning: 'LBL_SAMPLE_WARNING',
  error: 'LBL_SAMPLE_ERROR',
  message: 'LBL_SAMPLE_MESSAGE',
};

interface Entry {
  name: string;
  label: string;
  transition?: string;
}

/**
 * String keys keep their order of insertion, so the entries come out as listed in labels. A
 * missing text falls back to the name, and only com gets a transition, which sets it apart from
 * form1.
 */
export const footerEntries = (): Entry[] =>
  Object.entries(labels).map(([name, key]) => ({
    name,
    label: frameworkText(key, name),
    transition: name === 'com' ? 'fade' : undefined,
  }));

/** Opens the form or the message that the entry's class names. */
export function openEntry({ className, dataset }: HTMLElement): void {
  // The whole class attribute is the key, so an element with a second class, such as "form1
  // active", would open nothing.
  const form = forms[className]?.();
  const message = messages[className]?.();
  // The element's own transition is set last and so overrides the form's.
  if (form) openFormDialog(form.formId, { ...form, transition: dataset.transition });
  else if (message) showDialog(message);
}
