/*
 * Answers questions about single widgets from the workspace definitions, and writes changes back
 * into them. Lookups by layout go through getUpdatedLayoutDef, so they see the current workspace
 * as the user has arranged it; the others start from a workspace id or walk the whole list. The
 * entries found are the stored objects, not copies, so a change made here shows in later lookups.
 * Nothing here filters by channel, so entries for other devices count too.
 */
import { LOGGER } from '#core/log/logger';
import { nameInBundle } from '#core/texts/nameInBundle';
import { apply } from '#core/values/copy';
import { num } from '#core/values/numbers';
import { type WidgetEntry, widgetsOf } from './definitions';
import { getUpdatedLayoutDef } from './layouts';
import { getWorkSpaceById, getWorkspaces } from './workspaceList';

const usualAppsInARow = 3;

const withId = (widgets: WidgetEntry[], widgetId: string) =>
  widgets.filter(({ WIDGET_ID }) => WIDGET_ID === widgetId);

/** Returns the widget's entries in a layout of the current workspace. */
const entriesOf = (widgetId: string, layoutId: string): WidgetEntry[] =>
  withId(widgetsOf(getUpdatedLayoutDef(layoutId)), widgetId);

/**
 * Covers only the listed workspaces. The built-in one is not in the list, though
 * getWidgetsByWorkspaceId finds it by its id.
 */
const allWidgets = (): WidgetEntry[] =>
  getWorkspaces().flatMap(({ WORKSPACE_ID }) => getWidgetsByWorkspaceId(WORKSPACE_ID));

export const getWidgetsByWorkspaceId = (workspaceId: string): WidgetEntry[] =>
  getWorkSpaceById(workspaceId)?.CHILD_LAYOUTS?.flatMap(widgetsOf) ?? [];

export function getCurrentWidgetTitleByID(
  workspaceId: string,
  widgetId: string,
): string | undefined {
  const [widget] = withId(getWidgetsByWorkspaceId(workspaceId), widgetId);
  return widget && nameInBundle(widget.WIDGET_BUNDLE_KEY, widget.WGT_TITLE);
}

export const getResizeInd = (widgetId: string, layoutId: string): string | undefined =>
  entriesOf(widgetId, layoutId)[0]?.RESIZE_IND;

/**
 * A widget that is not in the layout counts as having a header, because only "N" turns it off.
 */
export const getWidgetHeaderInd = (widgetId: string, layoutId: string): boolean =>
  entriesOf(widgetId, layoutId)[0]?.WGT_HEADER_IND !== 'N';

/** Without a layout, this searches all of them. */
export const getWidgetHtInPixels = (widgetId: string, layoutId?: string) =>
  (layoutId ? entriesOf(widgetId, layoutId) : withId(allWidgets(), widgetId))[0]?.WIDGET_PXL_HT;

export const getWidgetHtOnRows = (widgetId: string, layoutId: string) =>
  entriesOf(widgetId, layoutId)[0]?.NO_OF_ROWS;

/**
 * If a layout holds the widget twice, the last entry decides here and in getDefaultWidgetInd, but
 * the first one in getResizeInd and the height lookups.
 */
export const getNumberOfApps = (widgetId: string, layoutId: string): number =>
  num(entriesOf(widgetId, layoutId).at(-1)?.APPS_IN_A_ROW, usualAppsInARow);

export const getDefaultWidgetInd = (widgetId: string, layoutId: string): boolean =>
  entriesOf(widgetId, layoutId).at(-1)?.DEFAULT_WIDGET_IND === 'Y';

/**
 * Changes every entry of the widget in that layout in place. If there is none, nothing happens.
 */
export function updateWidgetDef(layoutId: string, widgetId: string, fields: object): void {
  for (const entry of entriesOf(widgetId, layoutId)) apply(entry, fields);
}

/** Applies the server's answer after the user has added widgets to a layout. */
export function setUpdatedWS([change]: { Layout_ID: string; Widgets: WidgetEntry[] }[]): void {
  // An empty answer leaves no first element to take.
  if (!change) return;
  for (const widget of change.Widgets) {
    // Set before the update, so that the stored entries are also marked as out of the dock.
    widget.CLOSED_IND = 'N';
    updateWidgetDef(change.Layout_ID, widget.WIDGET_ID, widget);
  }
}

/**
 * Walks all listed workspaces, since the same widget can stand in several layouts and each entry
 * carries its own version.
 */
export function upgradeWidgetVersion(widgetId: string, version: string | number): void {
  for (const entry of withId(allWidgets(), widgetId)) {
    LOGGER.info(`Upgrading version of ${widgetId} to ${version}. `, entry);
    entry.VER_NO = version;
  }
}
