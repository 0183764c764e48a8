import type { applicationLayout } from '#metadata/holders/applicationLayout';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import type { ApplicationContainer, LaunchData } from './containers';

export interface ViewportConfig {
  elem: HTMLElement;
  preferredWorkspaces?: string | null;
  preferredInitialWorkspace?: string | null;
}

/** The configuration of the header and the footer. */
export interface EdgeConfig {
  /** Selects the element of the page into which it is drawn. */
  parentElem: string;
  config: typeof applicationLayout;
  md?: object;
}

export interface Header {
  getHeaderDOM(): void;
}

export interface Footer {
  getFooterDOM(): void;
}

export interface LandingPageConfig {
  elem: HTMLElement;
  /** The element into which the touch binding's landing pages are drawn. They know its layout. */
  parentElem?: HTMLElement;
  config?: typeof applicationLayout;
  appContainer: ApplicationContainer;
  isDesignSet: boolean;
  wsArr: WorkspaceDefinition[];
  uData: LaunchData;
}

/** A landing page is drawn when it is built, or when `getLandingDOM` is called. */
export type LandingPage = object & { getLandingDOM?(): void };

export interface DockConfig {
  /** Selects the element into which the dock is drawn. */
  parent: string;
  /** Whether there is a landing page to which the user can return. */
  homeButton?: boolean;
}

/** Connects the URL hash with the screens. */
export interface HashManager {
  /** Returns the pairs of this address. Missing keys are taken from earlier ones. */
  getHashData(): Record<string, string>;
  /** Returns only the pairs of the address that has opened the current screen. */
  getOpeningPairs(): Record<string, string>;
  /** Returns whether the address names another screen already, which opens next. Only the phone tells. */
  isOpening?(): boolean;
  setHash(params?: object): void;
  /** Adds pairs to the address, and returns whether it has changed. */
  updateHash(params?: object, isSameStep?: boolean): boolean;
  prepareData(): void;
}
