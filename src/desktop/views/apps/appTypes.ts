import type { AppRecord } from '#metadata/holders/appContainers';
import type { Panel } from '../../toolkit/panel/panel';

/** Holds the icons of an app view, in two regions. */
export interface AppContainerPanel extends Panel {
  owner: AppsOwner;
  /** The user is adding apps to this one. */
  isActiveAppContainer?: boolean;
}

/** What the window with further apps needs of the view. */
export interface AppsOwner extends Panel {
  widgetId: string;
  /** Shows apps that the user has added. */
  addFavourites(apps: AppRecord[]): void;
}
