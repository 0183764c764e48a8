import type { Lifetime } from '#core/components/lifetime';

export interface WindowInFirmsPage {
  /** Lasts while the window is open. */
  lifetime: Lifetime;
  /** Returns whether the window is modal, and the uppermost one. */
  isOnTop(): boolean;
  /** Runs when the firm has opened or closed something that may cover the window. */
  onChange(): void;
}

/** What the windows and menus of the app have to know of another firm's page around it. */
export interface FirmsPage {
  /** Returns the element to which a window or menu has to be added. */
  windowHost(): HTMLElement;
  /** Returns whether the firm has closed the dialog around a window. */
  isInClosedDialog(window: Element): boolean;
  /**
   * Returns why an element of that page stays in use beside a window: it holds the app beside other things, covers the
   * window, or may ask something. The observer hears of what may change that.
   */
  useBeside(
    window: Element | undefined,
    element: Element,
    changes: MutationObserver,
  ): 'holdsApp' | 'covers' | 'asks' | undefined;
  /** Keeps what the user can't use behind a window. */
  lowerQuiet(quietElements: Element[], window?: Element): void;
  /** Keeps a window in sight, and follows what the firm opens and closes over it. */
  keepInSight(element: HTMLElement, window: WindowInFirmsPage): void;
}

export let firmsPage: FirmsPage | undefined;

/** Only web pages may stand within another firm's page, so the other bindings don't load the code for that. */
export function followFirmsPage(given: FirmsPage): void {
  firmsPage = given;
}
