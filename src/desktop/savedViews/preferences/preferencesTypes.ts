import type { Flag } from '#core/values/flags';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { SavedView } from '#workspace/widgets/widgetRecords';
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

/** The window in which the user changes a view, as its saving sees it. */
export interface PreferencesWindow extends PreferencesSettings {
  /** Is the model's own list of the widget's views. */
  viewsList: SavedView[];
  /** Fires when the window has gone for good. Requests take it, and what else floats ends with it. */
  readonly signal: AbortSignal;
  /** Returns what the user has entered, under this name for the view. */
  getViewFields(viewName: string): ViewFields;
  /** Returns the names among which the user chooses the view to change. */
  getViewNames(): string[];
  /** Returns the keys of the ticked columns, with those that are always shown. */
  getTickedColumns(): string[];
  /** Returns "Y" while the widget opens on the view that is being changed. */
  defaultViewVal(): Flag | undefined;
  /** Marks the fields with a value that can't be saved, and returns true when there are any. */
  validatePrefForm(): boolean;
  /** Closes the window without a question. */
  closeWin(): void;
}

/**
 * Does what the buttons of the window ask for. `../saving/preferencesSaving` exports a class `PreferencesSaving`
 * that is built from the window. It owns the prompt for the name, with the messages, requests and answers. After
 * a success it tells the model and the header, and then closes the window.
 */
export interface SavingOperations {
  saveHandler(): void;
  saveNewHandler(): void;
  deleteViewHandler(): void;
}
