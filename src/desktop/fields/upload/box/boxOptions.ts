import { frameworkText } from '#core/texts/frameworkText';
/** Returns the texts of the buttons, unless a showing has its own. */
export const usualTexts = () => ({
  ok: frameworkText('LBL_OK', 'OK'),
  yes: frameworkText('LBL_YES', 'Yes'),
  no: frameworkText('LBL_NO', 'No'),
  cancel: frameworkText('LBL_CANCEL', 'Cancel'),
});

export type ButtonTexts = ReturnType<typeof usualTexts>;
export type ButtonName = keyof ButtonTexts;

/** A button is shown with its usual text, or with the one that stands here. */
export type ShownButtons = Partial<Record<ButtonName, boolean | string>>;

export interface BoxOptions {
  title?: string;
  /** May hold markup. */
  msg?: string;
  buttons?: ShownButtons;
  /** Learns which button was pressed, and what the user has typed. */
  fn?(button: ButtonName, text: string, options: BoxOptions): void;
  scope?: unknown;
  icon?: string;
  /** The icon of the title bar. */
  iconCls?: string;
  progress?: boolean;
  progressText?: string;
  /** The bar runs on and on. */
  wait?: boolean;
  waitConfig?: { interval?: number };
  prompt?: boolean;
  /** The user types several lines. A number is the height of their field. */
  multiline?: boolean | number;
  value?: string;
  closable?: boolean;
  modal?: boolean;
  width?: number;
  minWidth?: number;
  maxWidth?: number;
  cls?: string;
  /** The window comes out of this element. */
  animEl?: HTMLElement;
}
