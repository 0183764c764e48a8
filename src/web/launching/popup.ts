import { leaving } from '#core/leaving/leaving';
import { DocumentLayer } from '#kit/document/elements/layer';
import { findOrigin } from '#kit/leaving/origin';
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

/** From the lowest to the uppermost. */
let opened: Frame[] = [];

/** Makes the outer element of a pop-up, or the inner one that receives the content. */
export const createLayer = (classes = '', html?: Element): HTMLElement =>
  new DocumentLayer({
    eleType: 'div',
    class: `${classes} white-popup`.trim(),
    ...(html && { html }),
  }).getLayer();

/** The browser may have left the page behind a pop-up, which then has gone, too. */
const findUppermost = () => opened.findLast(({ element }) => element.isConnected);

/** The content of the pop-up ends with it. */
function close(popup?: Frame): void {
  popup?.close();
  opened = opened.filter((one) => one !== popup && one.element.isConnected);
}

/**
 * Returns whether business code may close a pop-up. After an answer, that is often meant for one that the user has closed
 * meanwhile, and they may have entered something in the next.
 */
function isUpToCode({ element }: Frame): boolean {
  const parts = findOrigin().leading;
  const isOwn = parts?.some((part) => part.contains(element) || element.contains(part));
  return isOwn !== false || !leaving.holdsEntries(element);
}

export function closePopup(): void {
  close(opened.findLast((popup) => popup.element.isConnected && isUpToCode(popup)));
}

/**
 * Takes the place of the uppermost pop-up, or stands above it if that holds what the user has entered. Its close button
 * and business code can close it.
 */
export function openPopup({ mainClass, ...settings }: Popup): Frame {
  const below = findUppermost();
  if (below && !leaving.holdsEntries(below.element)) close(below);
  const popup: Frame = new Frame({
    ...settings,
    cls: mainClass,
    close: () => close(popup),
    closeOnEscape: false,
  });
  opened.push(popup);
  popup.open();
  return popup;
}
