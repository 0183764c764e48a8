import { nameInBundle } from '#core/texts/nameInBundle';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import { htmlDecode } from '#core/values/texts';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { SavedView } from '#workspace/widgets/widgetRecords';
import type { Entry } from './viewColumns';

const belongsToSystem = ({ OD_USER_NO, OD_GCIF }: SavedView): boolean =>
  String(OD_USER_NO) === '-1' && String(OD_GCIF) === '-1';

const entryOf = (views: SavedView[], view: ViewMetadata): SavedView | undefined =>
  views.find(({ VIEW_ID }) => VIEW_ID === view.VIEW_ID);

/** Says whether a view belongs to the system. All users share it, so nobody can change or delete it. */
export function isSystemView(views: SavedView[], view: ViewMetadata): boolean {
  const entry = entryOf(views, view);
  return entry ? belongsToSystem(entry) : view.VIEW_ID === view.SYSTEM_VIEW_ID;
}

/** Returns the name of a view. For one of the system, that is a key in the bundle of the framework or of the view. */
function nameOf(entry: SavedView, { FLD_BUNDLE_KEY }: ViewMetadata): string {
  const { VIEW_ID = '', VIEW_DISPLAY_NM: name = VIEW_ID } = entry;
  if (!belongsToSystem(entry)) return htmlDecode(name);
  return nameInBundle(VRB.getFWBundleKey(), name, FLD_BUNDLE_KEY);
}

/**
 * Returns the views that the user can change. The edited view and the system's view behind it are always included, so
 * that the user can return to them.
 */
export const viewChoices = (views: SavedView[], view: ViewMetadata): Entry[] =>
  views
    .filter(
      ({ CUSTOMIZE_IND, VIEW_ID }) =>
        CUSTOMIZE_IND === 'Y' || [view.VIEW_ID, view.SYSTEM_VIEW_ID].includes(VIEW_ID),
    )
    .map((entry) => ({ key: entry.VIEW_ID ?? '', label: nameOf(entry, view) }));

export const defaultFlag = (views: SavedView[], view: ViewMetadata): Flag | undefined =>
  entryOf(views, view)?.DEFAULT_VIEW_IND;
