interface ViewTools {
  FLD_TOOLS_LIST?: string | string[];
}

/**
 * Returns whether the user can save views of the widget. The server lists these views in the
 * widget's metadata, so a copy on the device would show the old list at the next start.
 */
export const canSaveViews = (view?: ViewTools): boolean =>
  Boolean(view?.FLD_TOOLS_LIST?.includes('gear'));
