import { plainText } from '#core/dialogs/plainText';
import { VRB } from '#core/texts/resourceBundle';
import { htmlDecode } from '#core/values/texts';
import { viewsOf } from '#kit/views/savedViews/viewsList';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import { stateStore } from '../toolkit/state/stateStore';
import { headerIdOf } from '../widgets/header/headerId';
import type { HeaderRecord } from '../widgets/header/headerTypes';

/** A name that is no key of the bundles is the text itself. */
export const nameIn = (bundleKey?: string, name = '', otherBundleKey?: string): string =>
  plainText(VRB.getBundleValue(bundleKey, name, otherBundleKey)) || htmlDecode(name);

/** Names a child after the view on which it opens. Without views it has its own name. */
export function childName(child: ChildWidget, bundleKey?: string): string {
  const { WIDGET_ID, WIDGET_BUNDLE_KEY, WIDGET_DISPLAY_NM } = child;
  const views = viewsOf(child);
  const savedId = stateStore.get<HeaderRecord>(headerIdOf(WIDGET_ID))?._mvhOpt?.sel_vw;
  const view =
    views.findLast(({ VIEW_ID }) => VIEW_ID === savedId) ??
    views.findLast(({ DEFAULT_VIEW_IND }) => DEFAULT_VIEW_IND === 'Y') ??
    views[0];
  return (
    nameIn(WIDGET_BUNDLE_KEY, view?.VIEW_DISPLAY_NM) ||
    nameIn(bundleKey, WIDGET_DISPLAY_NM, WIDGET_BUNDLE_KEY)
  );
}
