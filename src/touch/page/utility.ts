import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { elementWithId } from '#kit/document/markup/controls';
import type { Scroller, ScrollSettings } from './scroller/scroller';
import { closeSidePanel, openSidePanel, type SidePanelSettings } from './sidePanel/sidePanel';
import './utility.css';

declare global {
  /** Files that add operations to `utility` declare them here. */
  interface TouchUtility {
    openHeaderPopup(settings?: SidePanelSettings): void;
    closeHeaderPopup(): void;
    /** Keeps the page behind a pop-up from scrolling, or lets it scroll again. */
    disablePageScrolling(): void;
    enablePageScrolling(): void;
    /** Takes the focus from a field, which closes the phone's keyboard. */
    focusActiveElement(): void;
    removeChildElements(element: HTMLElement | JQuery): void;
    /** Scrolls the element that the settings name into view. */
    scrollToElement(settings: ScrollSettings | undefined, scroller: Scroller): void;
    /** These do nothing by themselves. Scripts may replace them. */
    doOnBeforeScroll(scroller: Scroller): void;
    resizeWsContiner(): void;
    resizeContentDiv(): void;
    heightReset(): void;
  }
  interface VqLib {
    utility: TouchUtility;
  }
}

const nothing = () => undefined;

const sidePanel = () => elementWithId('panelPageContainer');

const pageOperations: Partial<TouchUtility> = {
  openHeaderPopup(settings) {
    utility.resizeWsContiner();
    const panel = sidePanel();
    if (panel) openSidePanel(panel, settings);
  },
  closeHeaderPopup() {
    const panel = sidePanel();
    if (panel) closeSidePanel(panel);
  },
  disablePageScrolling: () => document.body.classList.add('is-still'),
  enablePageScrolling: () => document.body.classList.remove('is-still'),
  focusActiveElement() {
    const focused = document.activeElement as HTMLElement | null;
    if (focused?.matches('input, textarea, select, [contenteditable]')) focused.blur();
  },
  removeChildElements(element) {
    $(element as HTMLElement).empty();
  },
  scrollToElement({ ele, duration } = {}, scroller) {
    const [target] = ele ? $(ele as Element) : [];
    if (target) scroller.scrollToElement(target, duration);
  },
  doOnBeforeScroll: nothing,
  resizeWsContiner: nothing,
  resizeContentDiv: nothing,
  heightReset: nothing,
};

/** The operations that the binding's parts and the server's scripts share. */
export const utility = pageOperations as TouchUtility;

vq.lib.utility = utility;
