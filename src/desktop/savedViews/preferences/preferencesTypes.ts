import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { MultiViewHeader } from '../../widgets/header/headerTypes';

/** The definition of a view, as the server sends it. The window never changes it. */
export interface EditedView {
  VIEW_MD: ViewMetadata;
}

export interface PreferencesSettings {
  /** The id of the widget. */
  currWidget: string;
  vMetaData: EditedView;
  /** The header of the widget, which is told of each change of its views. */
  mvh?: MultiViewHeader;
}

/** The values of the window's fields, which are sent as `JSON_DATA`. The named ones are always present. */
export interface ViewFields extends Record<string, unknown> {
  /** The keys of all columns that the user can move, joined by ",". */
  MULTI_SELECT: string;
  /** The keys of the ticked columns, joined by ",". */
  COLUMNS_GROUP: string;
  VIEW_NAME: string;
}
