import { leaving } from '#core/leaving/leaving';
import { frameworkText } from '#core/texts/frameworkText';
import { id } from '#core/values/ids';
import { element } from '#kit/document/element';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { controlsIn, elementWithId } from '#kit/document/markup/controls';
import { nameByHeading } from '#kit/document/workspaces/nameByHeading';
import { leave } from '#kit/leaving/leave';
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
  /** With this, the latest pop-up with this id stays below. */
  keepsLatest?: boolean;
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
 * Makes a pop-up with a close button and a box that scrolls, and returns the element for the content. It replaces the
 * latest pop-up with this id. If that holds what the user has entered, it stays below, too. The new one then gets other
 * ids.
 */
export function createClosablePopup(settings: ClosablePopup): HTMLElement {
  const { id: kind, className = '', wrapperId, scrollerId, keepsLatest } = settings;
  const latest = controlsIn(document, `[data-kind="${CSS.escape(kind)}"]`).at(-1);
  if (latest && !keepsLatest && !leaving.holdsEntries(latest)) $(latest).remove();
  const ending = elementWithId(kind) ? `_${id()}` : '';
  const popupClass = `closable-popup ${className}`;
  const popup = element('div', {
    id: kind + ending,
    class: popupClass,
    'data-role': 'popup',
    'data-kind': kind,
  });
  const scroller = element('div', { id: scrollerId + ending });
  popup.append(createCloseButton(popup), element('div', { id: wrapperId + ending }, scroller));
  pageElement().append(popup);
  return scroller;
}

/** Opens the pop-up around its content. The address names it, so the back key closes it too. */
export function openClosablePopup(scroller: HTMLElement, settings: PopupSettings = {}): void {
  const popup = scroller.closest<HTMLElement>('.closable-popup');
  if (!popup) return;
  const { id: popupId } = popup;
  onceClosed(popup, () => {
    leaveAddress(popupId);
    // Removing the element also ends whatever its content has started.
    $(popup).remove();
  });
  // A tap beside it may be a slip, and would lose what the user has entered.
  openPopup(popup, {
    isDismissible: false,
    isWindow: true,
    onEscape: () => closePopup(popup),
    ...settings,
  });
  nameByHeading(popup, scroller);
  scroll(scroller.parentElement as HTMLElement, 'add');
  enterAddress({ id: popupId, close: () => closePopup(popup) });
}
