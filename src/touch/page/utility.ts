import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import type { Scroller, ScrollSettings } from './scroller/scroller';
import { closeSidePanel, openSidePanel, type SidePanelSettings } from './sidePanel/sidePanel';
import './utility.css';

declare global {
  /** Each file of the binding that adds operations to `utility` declares them here. */
  interface TouchUtility {
    openHeaderPopup(settings?: SidePanelSettings): void;
    closeHeaderPopup(): void;
    /** Stops the page behind a pop-up, or lets it scroll again. */
    disablePageScrolling(): void;
    enablePageScrolling(): void;
    /** Takes the focus, and with it the phone's keyboard, away from a field. */
    focusActiveElement(): void;
    /** Brings the element into view that the settings name. */
    scrollToElement(settings: ScrollSettings | undefined, scroller: Scroller): void;
    /** These have nothing to do here, and are for scripts to replace. */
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

const sidePanel = () => document.querySelector<HTMLElement>('#panelPageContainer');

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
