import { nameInBundle } from '#core/texts/nameInBundle';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import { htmlDecode } from '#core/values/texts';
import { belongsToSystem, entryOf } from '#kit/views/savedViews/systemView';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { SavedView } from '#workspace/widgets/widgetRecords';
import type { Entry } from './viewColumns';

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
