/** Says where an app is to open that isn't on its layout. */
export interface AppPlace {
  widgetId?: string | null;
  /** Is the widget whose view gives way. Without it, that is the context app of the layout. */
  appWidget?: string;
}

/** A launch hands this on from step to step. */
export interface LaunchConfiguration extends AppPlace {
  /** Is a test for the record to select, or the place of its row. */
  recordSelect?: unknown;
  /** Opens an app that isn't on its layout. */
  customLauncher?(place: AppPlace): void;
}
