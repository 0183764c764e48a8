/*
 * Builds a pop-up from a record, opens it while the object is still being constructed, and takes
 * it off the page when it closes. The items stand in the order pop-up, optional header, content
 * area, and the later ones are moved into the first. The close method, the close button and the
 * escape key all lead to the same callback, which removes the element, and with the element the
 * component ends.
 */
import { Component } from '#core/components/component';
import type { Registration } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { Flag } from '#core/values/flags';
import { element } from '#kit/document/element';
import { ownElement } from '#kit/document/elements/ownElement';
import { $ } from '#kit/document/jquery';
import { nameByHeading } from '#kit/document/workspaces/nameByHeading';
import { closePopup, onceClosed, openPopup } from '../../page/popup/popup';
import { createCloseButton } from '../closable/closablePopup';
import './popupView.css';

interface PopupDetails {
  POPUP_ID: string;
  HEADER?: Flag;
  /** In pixels. */
  POPUP_WIDTH?: number | string;
  POPUP_HEIGHT?: number | string;
  CLOSABLE?: Flag;
  /** Only the caller reads these, and fills the content area. */
  BOTTOM_BAR_BUTTONS?: unknown;
  SHOWBUTTONS?: Flag;
  EDITABLE?: Flag;
  CLOSE_BTN_POS?: string;
}

interface PopupViewSettings {
  elem: HTMLElement;
  popupConfigData: { POPUP_DETAILS: PopupDetails };
}

declare global {
  interface VqComponents {
    popupView: Registration<{ VIEW_TYPE: 'POPUP' }, PopupViewSettings, PopupView>;
  }
}

/**
 * In pixels, for a width or height that is missing, empty or 0. A width of '200' without a height
 * gives 200px by 400px.
 */
const largest = 400;

/**
 * A pop-up that a record describes. It opens at once, and its caller fills the content area, which is the last item.
 */
export class PopupView extends Component {
  declare elem: HTMLElement;
  declare popupConfigData: PopupViewSettings['popupConfigData'];
  declare private popup: HTMLElement;

  constructor(config: PopupViewSettings) {
    super(config);
  }

  override initialize(): void {
    const details = this.popupConfigData.POPUP_DETAILS;
    const { POPUP_ID, HEADER, CLOSABLE, POPUP_WIDTH, POPUP_HEIGHT } = details;
    Object.assign(this, details);
    this.popup = element('div', { id: POPUP_ID, class: 'popup-view', 'data-role': 'popup' });
    this.popup.style.setProperty('--popup-width', `${POPUP_WIDTH || largest}px`);
    this.popup.style.setProperty('--popup-height', `${POPUP_HEIGHT || largest}px`);
    this.addItem(this.popup);
    const [header] = $('<div data-role="header" class="popup-view__header">');
    if (HEADER === 'Y' && header) this.addItem(header);
    this.addItem(element('div', { class: 'popup-view__content' }));
    // The first item is the pop-up itself. It is left out, since an element cannot be appended to
    // itself.
    this.popup.append(...(this.items.slice(1) as HTMLElement[]));
    if (CLOSABLE === 'Y') {
      // Prepended once the items are in place, so the button comes before the content where there
      // is no header.
      const bar = HEADER === 'Y' && header ? header : this.popup;
      bar.prepend(createCloseButton(this.popup));
    }
    $(this.elem).append(this.popup);
    ownElement(this, this.popup);
    // Registered before the pop-up opens, so that no closing is missed. The removal also frees the
    // id for the next pop-up.
    onceClosed(this.popup, () => $(this.popup).remove());
    openPopup(this.popup);
    nameByHeading(this.popup, this.popup);
  }

  getPopupContainer(): HTMLElement {
    return this.popup;
  }

  close(): void {
    closePopup(this.popup);
  }
}

VLCR.registerCmp({ VIEW_TYPE: 'POPUP' }, PopupView);
publish('vq.lib.popup', PopupView);
