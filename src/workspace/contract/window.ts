import type { View } from './view';

/**
 * A text is treated as markup from outside, and is cleaned. Our own templates pass elements, which
 * are not.
 */
export type WindowContent = HTMLElement | JQuery | string;

export interface WindowConfiguration {
  /** When the window closes, an element returns to where it was on the page. */
  modalContent?: WindowContent;
  modalId?: string;
  modalClass?: string;
  cssClass?: string;
  fullScreenInd?: boolean | string;
  /** With false, the user can still use the page behind the window. */
  modalDialog?: boolean;
  /** With false, the window has no close button. */
  closeInd?: boolean;
  /** With this, the Escape key does the same as the close button. */
  enableEscapekey?: boolean;
  /** The user is asked before they lose what they have entered in the window, even without a form. */
  keepsEntries?: boolean;
  draggable?: boolean;
  animationType?: string;
  width?: number | string;
  height?: number | string;
  /** These two determine whose body gets the height. */
  widgetId?: string;
  formId?: string;
  /** With this, the close button exits a form container. */
  isFormContainer?: boolean;
  /** The container in the window. Without it, the close button exits the active one. */
  formContainer?: object;
  /** The frame of a maximised widget. */
  viewScope?: { renderer?: Pick<View, 'refreshViewAfterModalClose'> };
  /** Runs when the window is shown. The window is `this`, and the argument is the scope. */
  callback?(this: ModalWindow, scope: unknown): void;
  scope?: unknown;
}

/** A window above the page. It opens as soon as it is built. */
export interface ModalWindow {
  hideModal(): void;
}
