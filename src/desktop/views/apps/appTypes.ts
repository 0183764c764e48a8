import type { AppRecord } from '#metadata/holders/appContainers';
import type { Panel } from '../../toolkit/panel/panel';

/** The panel with the icons of an app view, in two regions. */
export interface AppContainerPanel extends Panel {
  owner: AppsOwner;
  /** True while the user is adding apps to this panel. */
  isActiveAppContainer?: boolean;
}

/** The members of the view that the window with further apps needs. */
export interface AppsOwner extends Panel {
  widgetId: string;
  /** Shows apps that the user has added. */
  addFavourites(apps: AppRecord[]): void;
}
