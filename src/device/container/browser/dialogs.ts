import { id } from '#core/values/ids';
import { takeBackKeyFirst, tellOpening } from '../../lifeCycle/backKey';
import type { Container, Dialogs } from '../container';

interface Question {
  title: string;
  message?: string;
  buttons: string[];
  field?: HTMLInputElement | HTMLSelectElement;
  /** Called with the number of the button during its press. Safari opens no window after that. */
  atPress?(button: number): void;
}

/**
 * Calls back with the number of the button, which begins at 1, or with 0 if the user has dismissed
 * the dialog.
 */
export function ask(question: Question, ok: (button: number) => void) {
  const { title, message, buttons, field, atPress } = question;
  const dialog = document.createElement('dialog');
  dialog.className = 'vq-dialog';
  dialog.ariaLabel = title;
  const form = document.createElement('form');
  form.method = 'dialog';
  form.id = id();
  form.addEventListener('submit', ({ submitter }) => {
    atPress?.(Number((submitter as HTMLButtonElement).value));
  });
  dialog.append(form, textElement('h2', title));
  if (message) dialog.append(textElement('p', message));
  if (field) {
    field.setAttribute('form', form.id);
    field.style.cssText =
      'box-sizing: border-box; width: 100%; margin-bottom: 16px; padding: 8px; font: inherit';
    dialog.append(field);
  }
  buttons.forEach((label, position) => {
    const button = textElement('button', label);
    button.className = position === buttons.length - 1 ? 'btn-primary' : 'btn-default';
    button.setAttribute('form', form.id);
    button.value = String(position + 1);
    dialog.append(button);
  });
  const closing = new AbortController();
  // The phone's key belongs to the dialog, and does not reach the app. Code may remove the dialog without closing it.
  const takeBackKey = (event: Event) => dialog.isConnected && event.stopImmediatePropagation();
  document.addEventListener('backbutton', takeBackKey, { capture: true, signal: closing.signal });
  // The browser's back key comes by way of the app, and dismisses the dialog.
  const leaveBackKey = takeBackKeyFirst(() => {
    if (!dialog.isConnected) return false;
    dialog.close();
    return true;
  });
  dialog.addEventListener('close', () => {
    closing.abort();
    leaveBackKey();
    dialog.remove();
    ok(Number(dialog.returnValue));
  });
  document.body.append(dialog);
  dialog.showModal();
  tellOpening();
}

function textElement<Tag extends 'h2' | 'p' | 'button' | 'option'>(tag: Tag, text: string) {
  const element = document.createElement(tag);
  element.textContent = text;
  return element;
}

export const dialogs: Dialogs = {
  confirm(message, ok, title, buttons) {
    ask({ title, message, buttons }, ok);
  },
  prompt(message, ok, title, buttons, text) {
    const field = document.createElement('input');
    field.value = text;
    field.ariaLabel = title;
    ask({ title, message, buttons, field }, (button) => ok(button, field.value));
  },
};

export const listPicker: NonNullable<Container['listPicker']> = {
  show({ title, items, selectedValue, doneButtonLabel, cancelButtonLabel }, ok, cancel) {
    const field = document.createElement('select');
    field.ariaLabel = title;
    for (const { text, value } of items) {
      const option = textElement('option', text);
      option.value = value;
      option.selected = value === selectedValue;
      field.append(option);
    }
    const buttons = [doneButtonLabel || 'Done', cancelButtonLabel || 'Cancel'];
    ask({ title, buttons, field }, (button) => {
      if (button === 1) ok(field.value);
      else cancel();
    });
  },
};
