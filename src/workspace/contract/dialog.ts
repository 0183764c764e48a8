import type { Listener } from '#core/events/observable';
import type { Dialog, DialogConfig } from '#core/needs';
import type { WindowContent } from './window';

// `Dialog` and `DialogConfig` are declared in the core, because the core shows dialogs too.

/** A button of the caller's own. Its text is its name and the key of its label. */
export interface BarButton {
  text?: string;
  /** The text of the tip. */
  title?: string;
  handler?: Listener;
}

/** A window shows the text of such a button unchanged. The text "->" is a gap between buttons. */
export type WindowButton = { text: string; cls?: string; handler?: Listener } | '->';

/** `vq.Window` shows a form, or any other content of its caller, with the caller's own buttons. */
export interface DialogWindowConfig extends Partial<DialogConfig> {
  items?: WindowContent;
  fullScreenInd?: boolean | string;
  bbar?: BarButton[];
  /** The bundle with the labels of `bbar`. */
  bundleKey?: string;
  hideDefaultButton?: boolean;
  /** These replace all other buttons. */
  buttons?: WindowButton[];
  /** The phone ignores the following settings, because it fits its windows to the screen. */
  width?: number;
  minWidth?: number;
  autoHeight?: boolean;
  autoScroll?: boolean;
  plain?: boolean;
  buttonAlign?: 'left' | 'center' | 'right';
  /** The handlers get this as `this`, instead of the window. */
  scope?: unknown;
}

export interface DialogWindow extends Dialog {
  setTitle(title: string): void;
}
