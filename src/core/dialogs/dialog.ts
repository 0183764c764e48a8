import type { Dialog, DialogConfig } from '../needs';
import { vq } from '../root';
import { frameworkText } from '../texts/frameworkText';
import { isString } from '../values/kinds';
import { describeDialog } from './describeDialog';
import { plainText } from './plainText';
import './unreadAnswers';
import './dialog.css';

/** Replaces a binding's dialog until that can be drawn. Here too, the handlers close the dialog. */
export class PlainDialog {
  private readonly element = document.createElement('dialog');

  constructor(config: DialogConfig) {
    const { title, message, dialogStyle, okHandler, cancelHandler, yesHandler, noHandler } = config;
    this.element.className = 'vq-dialog';
    const heading = plainText(title);
    this.element.ariaLabel = heading;
    this.addText('h2', heading);
    const text = isString(message) ? this.addText('p', plainText(message)) : message;
    this.element.append(text);
    describeDialog(this.element, text);
    if (dialogStyle === 'YES_NO') {
      this.addButton(frameworkText('LBL_NO', 'No'), 'btn-default', noHandler);
      this.addButton(frameworkText('LBL_YES', 'Yes'), 'btn-primary', yesHandler);
    } else {
      if (cancelHandler)
        this.addButton(frameworkText('LBL_CANCEL', 'Cancel'), 'btn-default', cancelHandler);
      this.addButton(frameworkText('LBL_OK', 'OK'), 'btn-primary', okHandler);
    }
    this.element.addEventListener('cancel', (event) => {
      event.preventDefault();
      this.element.querySelector('button')?.click();
    });
  }

  show(): void {
    document.body.append(this.element);
    this.element.showModal();
  }

  close(): void {
    this.element.close();
    this.element.remove();
  }

  isOpen(): boolean {
    return this.element.isConnected;
  }

  private addText(tag: 'h2' | 'p' | 'button', text: string): HTMLElement {
    const element = document.createElement(tag);
    element.textContent = text;
    this.element.append(element);
    return element;
  }

  private addButton(label: string, cssClass: string, handler: () => void = this.close): void {
    const button = this.addText('button', label);
    button.className = cssClass;
    button.addEventListener('click', () => handler.call(this));
  }
}

let isPlainNeeded = false;

/** A binding's dialog needs its templates, which are loaded only during the start of a page. */
export function usePlainDialog(isNeeded: boolean): void {
  isPlainNeeded = isNeeded;
}

/**
 * Shows a dialog that each of its buttons closes. OK and Yes then run `onConfirm`, and Cancel and
 * No run `onRefuse`. If the configuration has a handler for a button, only that handler runs.
 */
export function showDialog(
  config: DialogConfig,
  onConfirm?: () => void,
  onRefuse?: () => void,
): Dialog {
  const closeThen = (next?: () => void) => () => {
    dialog.close();
    next?.();
  };
  const DialogClass = isPlainNeeded ? PlainDialog : vq.Dialog;
  const dialog = new DialogClass({
    okHandler: closeThen(onConfirm),
    yesHandler: closeThen(onConfirm),
    noHandler: closeThen(onRefuse),
    // A dialog without a style has the button Cancel if there is a handler for it.
    ...(config.dialogStyle === 'OK_CANCEL' && { cancelHandler: closeThen(onRefuse) }),
    ...config,
  });
  dialog.show();
  return dialog;
}

export const showErrorDialog = (title: string, message: string): Dialog =>
  showDialog({ dialogType: 'ERROR', title, message });

vq.Dialog ??= PlainDialog;
