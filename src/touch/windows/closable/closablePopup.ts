import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { nameByHeading } from '#kit/document/nameByHeading';
import { leave } from '#kit/layouts/leaving';
import { closePopup, onceClosed, openPopup, type PopupSettings } from '../../page/popup/popup';
import { scroll } from '../../page/scroller/scroller';
import { enterAddress, leaveAddress } from '../../routing/router';
import { pageElement } from '../pageElement';
import './closablePopup.css';

interface ClosablePopup {
  id: string;
  className?: string;
  /** The ids of the box that scrolls, and of the element inside it that holds the content. */
  wrapperId: string;
  scrollerId: string;
}

/** The button asks before the user loses what stands in a form of the pop-up. */
export function createCloseButton(popup: HTMLElement): HTMLElement {
  const button = element('button', {
    type: 'button',
    class: 'ui-btn-right flaticon-close',
    'aria-label': frameworkText('LBL_CLOSE', 'Close'),
    'data-rel': 'back',
    'data-role': 'button',
    'data-icon': 'delete',
  });
  button.addEventListener(
    'click',
    onFirstTap(({ isTrusted }) => leave(() => closePopup(popup), popup, isTrusted)),
  );
  return button;
}

/**
 * Makes a pop-up with a close button and a box that scrolls, and returns the element for the content. It replaces an
 * earlier pop-up with this id.
 */
export function createClosablePopup(settings: ClosablePopup): HTMLElement {
  const { id, className = '', wrapperId, scrollerId } = settings;
  $(`[id="${CSS.escape(id)}"]`).remove();
  const popupClass = `closable-popup ${className}`;
  const popup = element('div', { id, class: popupClass, 'data-role': 'popup' });
  const scroller = element('div', { id: scrollerId });
  popup.append(createCloseButton(popup), element('div', { id: wrapperId }, scroller));
  pageElement().append(popup);
  return scroller;
}

/** Opens the pop-up around its content. The address names it, so the back key closes it too. */
export function openClosablePopup(scroller: HTMLElement, settings: PopupSettings = {}): void {
  const popup = scroller.closest<HTMLElement>('.closable-popup');
  if (!popup) return;
  const { id } = popup;
  onceClosed(popup, () => {
    leaveAddress(id);
    // Removing the element also ends whatever its content has started.
    $(popup).remove();
  });
  // A tap beside it may be a slip, and would lose what the user has entered.
  openPopup(popup, { isDismissible: false, onEscape: () => closePopup(popup), ...settings });
  nameByHeading(popup, scroller);
  scroll(scroller.parentElement as HTMLElement, 'add');
  enterAddress({ id, close: () => closePopup(popup) });
}
