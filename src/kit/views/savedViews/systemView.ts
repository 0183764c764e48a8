import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { SavedView } from '#workspace/widgets/widgetRecords';

export const belongsToSystem = ({ OD_USER_NO, OD_GCIF }: SavedView): boolean =>
  String(OD_USER_NO) === '-1' && String(OD_GCIF) === '-1';

export const entryOf = (views: SavedView[], view: ViewMetadata): SavedView | undefined =>
  views.find(({ VIEW_ID }) => VIEW_ID === view.VIEW_ID);

/** Says whether a view belongs to the system. All users share it, so nobody can change or delete it. */
export function isSystemView(views: SavedView[], view: ViewMetadata): boolean {
  const entry = entryOf(views, view);
  return entry ? belongsToSystem(entry) : view.VIEW_ID === view.SYSTEM_VIEW_ID;
}
