import type { Listener } from '#core/events/observable';
import type { Dialog, DialogConfig } from '#core/needs';
import type { WindowContent } from './window';

// The core shows dialogs too, so it declares `Dialog` and `DialogConfig` itself.

/** Describes a button of the caller's own. Its text names it and is the key of its label. */
export interface BarButton {
  text?: string;
  /** Is shown as a tip. */
  title?: string;
  handler?: Listener;
}

/** A window shows such a button's text as it is. The text "->" stands for a gap between buttons. */
export type WindowButton = { text: string; cls?: string; handler?: Listener } | '->';

/** `vq.Window` shows a form, or whatever else its caller has made, with the caller's own buttons. */
export interface DialogWindowConfig extends Partial<DialogConfig> {
  items?: WindowContent;
  fullScreenInd?: boolean | string;
  bbar?: BarButton[];
  /** Names the bundle with the labels of `bbar`. */
  bundleKey?: string;
  hideDefaultButton?: boolean;
  /** These take the place of all other buttons. */
  buttons?: WindowButton[];
  /** The phone fits its windows to the screen, and passes over the following settings. */
  width?: number;
  minWidth?: number;
  autoHeight?: boolean;
  autoScroll?: boolean;
  plain?: boolean;
  buttonAlign?: 'left' | 'center' | 'right';
  /** The handlers run on this, in place of the window. */
  scope?: unknown;
}

export interface DialogWindow extends Dialog {
  setTitle(title: string): void;
}
