import { describeDialog } from '#core/dialogs/describeDialog';
import { holdForAnswer, isBeingSent } from '#core/leaving/sentParts';
import { frameworkText } from '#core/texts/frameworkText';
import { id } from '#core/values/ids';
import { isString } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { element } from '#kit/document/element';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { leave } from '#kit/leaving/leave';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import type { DialogButton } from '#kit/windows/dialogButtons';
import type { WindowContent } from '#workspace/contract/window';
import { closeWithPage } from '../closeWithPage';
import './frame.css';
import { moveByTitle } from './moveByTitle';

export interface FrameButton {
  text: string;
  /** Scripts find the button on the page by `id`, and those for all bindings by `itemId`. */
  id?: string;
  itemId?: string;
  cls?: string;
  tip?: string;
  /** Gets whether the click is a real one. */
  click(isOwnStep: boolean): void;
}

/** Server scripts may set any of these, so their names are fixed. */
export interface FrameSettings {
  id?: string;
  cls?: string;
  /** A text, in which the server may write character references. */
  title?: string;
  /** A text is markup from outside, and is cleaned. An element is shown as it is. */
  content?: WindowContent;
  buttons?: FrameButton[];
  /** False leaves the page behind the frame usable. */
  modal?: boolean;
  draggable?: boolean;
  resizable?: boolean;
  /** Content that does not fit the height scrolls. Otherwise the frame grows with it. */
  scrollable?: boolean;
  /** A number counts pixels. */
  width?: number | string;
  height?: number | string;
  /** Runs at the close button, the escape key and the back key. Without it, none of them closes the frame. */
  close?(): void;
  /** False leaves only the close button. */
  closeOnEscape?: boolean;
  /** True ignores the escape key while the frame contains fields for input. */
  keepsEntries?: boolean;
  /** True for a form or a widget, which closes with the page behind it. A message stays until the user has read it. */
  closesWithPage?: boolean;
}

export const frameButton = ({
  itemId,
  cssClass,
  label,
  tip,
  press,
}: DialogButton): FrameButton => ({
  itemId,
  text: label,
  cls: cssClass,
  tip,
  click: press,
});

/**
 * The mask over the page goes before a late answer comes, and a press could send the same change once more. After a long
 * wait, the user reads that it may have gone through, and can go on.
 */
function isWaiting(button: Element): boolean {
  const frame = button.closest('.modal');
  const isSent = isBeingSent(frame);
  if (isSent) holdForAnswer(frame);
  return isSent;
}

const createButton = ({ text, id, itemId, cls = '', tip, click }: FrameButton): HTMLElement => {
  const attributes = { type: 'button', id, 'data-item-id': itemId, title: tip };
  const button = element('button', attributes, text);
  button.className = `btn-default ${cls}`.trim();
  button.addEventListener(
    'click',
    onFirstTap(({ isTrusted }) => {
      if (!isWaiting(button)) click(isTrusted);
    }),
  );
  return button;
};

/** Asks before the user loses what stands in a form of the frame. */
function createCloseButton(close: () => void): HTMLElement {
  const button = element('button', { type: 'button' });
  button.className = 'web-window__close vq-icon-button flaticon-close';
  button.ariaLabel = frameworkText('LBL_CLOSE', 'Close');
  button.addEventListener(
    'click',
    onFirstTap(({ isTrusted }) => leave(close, button.closest('.modal') ?? undefined, isTrusted)),
  );
  return button;
}

const length = (size?: number | string): string =>
  size === undefined || Number.isNaN(Number(size)) ? String(size ?? '') : `${size}px`;

/** Draws a box over the page, with a title, a content and buttons. */
export class Frame {
  /** The element that covers the page. The box stands in its middle. */
  readonly element: HTMLElement;
  private readonly title: HTMLElement;
  private readonly body: HTMLElement;
  private stopMoving = () => {};

  constructor(private readonly settings: FrameSettings) {
    const { id: elementId, cls = '', title = '', content = '', buttons = [], close } = settings;
    const titleId = id();
    this.title = element('h2', { class: 'web-window__title', id: titleId }, htmlDecode(title));
    this.body = element('div', { class: 'web-window__body' });
    const head = element('header', { class: 'web-window__head' }, this.title);
    if (close) head.append(createCloseButton(close));
    const foot = element('footer', { class: 'web-window__foot' }, ...buttons.map(createButton));
    const box = element('div', { class: 'web-window' }, head, this.body, foot);
    this.element = element('div', { id: elementId, 'aria-labelledby': titleId }, box);
    this.element.className = `modal web-window-overlay ${cls}`.trim();
    this.setContent(content);
    this.applySize(box);
  }

  open(): void {
    if (this.element.isConnected) return;
    const { modal = true, draggable, closesWithPage } = this.settings;
    const { close, closeOnEscape = true, keepsEntries } = this.settings;
    const onEscape = close && closeOnEscape ? () => close() : undefined;
    // Without a close button, only the answers close the frame.
    const onBackKey = () => {
      if (close) this.leaveBy(close, true);
    };
    document.body.append(this.element);
    openWindow(this.element, { isModal: modal, onEscape, onBackKey, keepsEntries });
    if (closesWithPage) closeWithPage(this.element);
    if (draggable) this.stopMoving = moveByTitle(this.element.firstElementChild as HTMLElement);
  }

  close(): void {
    this.stopMoving();
    closeWindow(this.element);
    $(this.element).remove();
  }

  /** Asks before the user loses what stands in a form of the frame. */
  leaveBy(step: () => void, isOwnStep: boolean): void {
    leave(step, this.element, isOwnStep);
  }

  setTitle(title: string): void {
    this.title.textContent = htmlDecode(title);
  }

  setContent(content: WindowContent): void {
    const body = $(this.body).empty().toggleClass('is-text', isString(content));
    this.element.removeAttribute('aria-describedby');
    if (isString(content)) {
      body.html(cleanMarkup(content));
      this.describe();
    } else body.append(content as JQuery);
  }

  /** Lets a screen reader read out the content as the frame opens. */
  describe(): void {
    describeDialog(this.element, this.body);
  }

  private applySize(box: HTMLElement): void {
    const { width, height, resizable, scrollable } = this.settings;
    box.classList.toggle('is-resizable', resizable === true);
    box.classList.toggle('has-width', width !== undefined);
    box.style.width = length(width);
    box.style[scrollable ? 'height' : 'minHeight'] = length(height);
  }
}
