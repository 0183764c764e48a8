import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { MultiViewHeader } from '../../widgets/header/headerTypes';

/** The server sends the definition of a view so. The window never writes into it. */
export interface EditedView {
  VIEW_MD: ViewMetadata;
}

export interface PreferencesSettings {
  /** Is the id of the widget. */
  currWidget: string;
  vMetaData: EditedView;
  /** Shows the widget, and follows what the user does to its views. */
  mvh?: MultiViewHeader;
}

/** The fields of the window as `JSON_DATA` carries them. The named ones are always there. */
export interface ViewFields extends Record<string, unknown> {
  /** Holds the keys of all columns that the user can order, joined by ",". */
  MULTI_SELECT: string;
  /** Holds the keys of the ticked columns, joined by ",". */
  COLUMNS_GROUP: string;
  VIEW_NAME: string;
}
