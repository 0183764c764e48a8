/** The latest check for each widget, and for the windows. Only its answer may still open a form there. */
export const awaitedChecks = new Map<string | undefined, object>();
