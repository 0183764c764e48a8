import { DocumentLayer } from '#kit/document/layer';
import type { WindowContent } from '#workspace/contract/window';
import { Frame } from '../windows/frame/frame';
import './popup.css';

interface Popup {
  content: WindowContent;
  /** A CSS class for the element that covers the page. */
  mainClass?: string;
  width?: string;
  closesWithPage?: boolean;
}

let opened: Frame | undefined;

/** Makes the outer element of a pop-up, or the inner one that receives the content. */
export const createLayer = (classes = '', html?: Element): HTMLElement =>
  new DocumentLayer({
    eleType: 'div',
    class: `${classes} white-popup`.trim(),
    ...(html && { html }),
  }).getLayer();

/** The content of the pop-up ends with it. */
export function closePopup(): void {
  opened?.close();
  opened = undefined;
}

/** Shows the page's only pop-up. Its close button and business code can close it. */
export function openPopup({ mainClass, ...popup }: Popup): Frame {
  closePopup();
  opened = new Frame({ ...popup, cls: mainClass, close: closePopup, closeOnEscape: false });
  opened.open();
  return opened;
}
