import type { applicationLayout } from '#metadata/holders/applicationLayout';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import type { ApplicationContainer, LaunchData } from './containers';

export interface ViewportConfig {
  elem: HTMLElement;
  preferredWorkspaces?: string | null;
  preferredInitialWorkspace?: string | null;
}

/** The header and the footer are built from this. */
export interface EdgeConfig {
  /** Selects the anchor on the page. */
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
  /** The touch binding's landing pages draw into this element, and know their layout. */
  parentElem?: HTMLElement;
  config?: typeof applicationLayout;
  appContainer: ApplicationContainer;
  isDesignSet: boolean;
  wsArr: WorkspaceDefinition[];
  uData: LaunchData;
}

/** A landing page draws itself when it is built, or when `getLandingDOM` is called. */
export type LandingPage = object & { getLandingDOM?(): void };

export interface DockConfig {
  /** Selects the element into which the dock is drawn. */
  parent: string;
  /** Says whether there is a landing page to go back to. */
  homeButton?: boolean;
}

/** Routes between the URL hash and the screens. */
export interface HashManager {
  /** Returns the pairs of this address, and of earlier ones where this one says nothing. */
  getHashData(): Record<string, string>;
  /** Returns only what the address said that has led to the place on show. */
  getOpeningPairs(): Record<string, string>;
  setHash(params?: object): void;
  /** Adds to the address, and returns whether that has changed it. */
  updateHash(params?: object, isSameStep?: boolean): boolean;
  prepareData(): void;
}
