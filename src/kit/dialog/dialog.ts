/*
 * Shows a modal message or question and publishes its class as vq.Dialog. Showing builds the
 * elements from the config, puts them on the page and hands them to openWindow; closing undoes
 * this and forgets the element, so the same dialog can be shown again. A button runs the handler
 * from the config, or closes the dialog if there is none.
 */
import type { DialogConfig } from '../../core/needs';
import { vq } from '../../core/root';
import { VRB } from '../../core/texts/resourceBundle';
import { id } from '../../core/values/ids';
import { cleanMarkup, plainText } from '../document/cleaner';
import { $ } from '../document/jquery';
import { closeWindow, openWindow } from '../responsive/windows';

export interface MessageConfig extends Omit<DialogConfig, 'message'> {
  /** Markup, or an element that stays as it is. */
  message: string | Element;
  /** The handlers' own object, in place of the dialog. */
  scope?: unknown;
}

type HandlerName = 'okHandler' | 'cancelHandler' | 'yesHandler' | 'noHandler';
type Button = [textKey: string, text: string, handler: HandlerName];

const ok: Button = ['LBL_OK', 'OK', 'okHandler'];

/** The first button is what the escape key presses. */
const buttonSets: Record<string, Button[]> = {
  OK: [ok],
  OK_CANCEL: [['LBL_CANCEL', 'Cancel', 'cancelHandler'], ok],
  YES_NO: [
    ['LBL_NO', 'No', 'noHandler'],
    ['LBL_YES', 'Yes', 'yesHandler'],
  ],
};

/** A message or a question over the page. It stays until a handler closes it. */
export class MessageDialog {
  private element?: HTMLElement;

  constructor(private readonly config: MessageConfig) {}

  show(): void {
    // Without this, a second call would lose track of the first element and leave it on the page.
    this.close();
    const { dialogType, dialogStyle = 'OK', title, message } = this.config;
    const heading = createElement('h2', plainText(title));
    heading.id = id();
    const content = createElement('div');
    // The caller's element is moved, not copied, so it leaves its former place and goes away with
    // the dialog.
    if (message instanceof Element) content.append(message);
    else content.innerHTML = cleanMarkup(message);
    // An unknown style gets the OK button alone.
    const buttons = (buttonSets[dialogStyle] ?? [ok]).map((button) => this.createButton(button));
    const box = createElement('div');
    box.className = `vq-dialog vq-dialog-${dialogType.toLowerCase()}`;
    box.append(heading, content, ...buttons);
    this.element = createElement('div');
    this.element.className = 'modal';
    this.element.setAttribute('aria-labelledby', heading.id);
    this.element.append(box);
    (document.querySelector('#FOOTER_DIV') ?? document.body).append(this.element);
    // Escape clicks the button, so it takes the same path as the user: with YES_NO it runs
    // noHandler.
    openWindow(this.element, { onEscape: () => buttons[0]?.click() });
  }

  close(): void {
    if (!this.element) return;
    closeWindow(this.element);
    // The jQuery removal also drops the data and handlers that jQuery keeps for the elements
    // inside.
    $(this.element).remove();
    this.element = undefined;
  }

  private createButton([textKey, text, handler]: Button): HTMLElement {
    // A missing or empty text in the bundle gives way to the built-in one.
    const button = createElement('button', plainText(VRB.getFWBundleValue(textKey) || text));
    const press = this.config[handler] ?? (() => this.close());
    button.addEventListener('click', () => press.call(this.config.scope ?? this));
    return button;
  }
}

function createElement(tag: 'div' | 'h2' | 'button', text = ''): HTMLElement {
  const element = document.createElement(tag);
  element.textContent = text;
  return element;
}

vq.Dialog = MessageDialog;
