import { DocumentLayer } from '#kit/document/layer';
import type { WindowContent } from '#workspace/contract/window';
import { Frame } from '../windows/frame/frame';
import './popup.css';

interface Popup {
  content: WindowContent;
  /** Is set on what covers the page. */
  mainClass?: string;
  width?: string;
  closesWithPage?: boolean;
}

let opened: Frame | undefined;

/** Makes the element of a pop-up, or the one inside it that takes the content. */
export const createLayer = (classes = '', html?: Element): HTMLElement =>
  new DocumentLayer({
    eleType: 'div',
    class: `${classes} white-popup`.trim(),
    ...(html && { html }),
  }).getLayer();

/** What stands in the pop-up ends with it. */
export function closePopup(): void {
  opened?.close();
  opened = undefined;
}

/** Shows the only pop-up of the page. Only its close button and business code close it. */
export function openPopup({ mainClass, ...popup }: Popup): Frame {
  closePopup();
  opened = new Frame({ ...popup, cls: mainClass, close: closePopup, closeOnEscape: false });
  opened.open();
  return opened;
}
