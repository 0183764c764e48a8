import { nameInBundle } from '#core/texts/nameInBundle';
import { viewsOf } from '#kit/views/savedViews/viewsList';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import { stateStore } from '../toolkit/state/stateStore';
import { headerIdOf } from '../widgets/header/headerId';
import type { StoredHeader } from '../widgets/header/headerTypes';
import { QMM } from '../widgets/multiView/multiViewModel';

/** Returns the name of the view with which a child opens. A child without views has its own name. */
export function childName(child: ChildWidget, bundleKey?: string): string {
  const { WIDGET_ID, WIDGET_BUNDLE_KEY, WIDGET_DISPLAY_NM } = child;
  const views = viewsOf(child);
  const savedId = stateStore.get<StoredHeader>(headerIdOf(WIDGET_ID))?._mvhOpt?.sel_vw;
  // The record of the multi-widget may be older than the view.
  const known = [...(QMM.getViewsList(WIDGET_ID) ?? []), ...views];
  const view =
    known.findLast(({ VIEW_ID }) => VIEW_ID === savedId) ??
    views.findLast(({ DEFAULT_VIEW_IND }) => DEFAULT_VIEW_IND === 'Y') ??
    views[0];
  return (
    nameInBundle(WIDGET_BUNDLE_KEY, view?.VIEW_DISPLAY_NM) ||
    nameInBundle(bundleKey, WIDGET_DISPLAY_NM, WIDGET_BUNDLE_KEY)
  );
}
