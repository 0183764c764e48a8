/** Where an app opens that isn't on its layout. */
export interface AppTarget {
  widgetId?: string | null;
  /** The widget whose view is replaced. Without it, that is the context app of the layout. */
  appWidget?: string;
}

/** The data that a launch passes from step to step. */
export interface LaunchConfiguration extends AppTarget {
  /** A test for the record to select, or the index of its row. */
  recordSelect?: unknown;
  /** Opens an app that isn't on its layout. */
  customLauncher?(target: AppTarget): void;
}
