import type { View } from './view';

/** A text is markup from outside, and is cleaned. Our own templates hand over elements, which are not. */
export type WindowContent = HTMLElement | JQuery | string;

export interface WindowConfiguration {
  /** An element goes back to its place on the page when the window closes. */
  modalContent?: WindowContent;
  modalId?: string;
  modalClass?: string;
  cssClass?: string;
  fullScreenInd?: boolean | string;
  /** False leaves the page behind the window in use. */
  modalDialog?: boolean;
  /** False leaves the window without its close button. */
  closeInd?: boolean;
  /** Lets the escape key do what the close button does. */
  enableEscapekey?: boolean;
  /** The key does nothing while the user can enter something in the window. */
  keepsEntries?: boolean;
  draggable?: boolean;
  animationType?: string;
  width?: number | string;
  height?: number | string;
  /** These two say whose body gets the height. */
  widgetId?: string;
  formId?: string;
  /** The close button then leaves the open form container. */
  isFormContainer?: boolean;
  /** A maximised widget gives its frame. */
  viewScope?: { renderer?: Pick<View, 'refreshViewAfterModalClose'> };
  /** Runs on the window when it shows, with the scope. */
  callback?(this: ModalWindow, scope: unknown): void;
  scope?: unknown;
}

/** A window lies over the page, and opens as soon as it is built. */
export interface ModalWindow {
  hideModal(): void;
}
