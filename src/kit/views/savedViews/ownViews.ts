/*
 * Adds and removes entries in a widget's list of saved views, and tells whether a name is taken.
 * Both changes assign a new array to VIEWS_LIST, so an array read earlier stays as it was.
 */
import { bundleText } from '#core/texts/bundleText';
import { htmlDecode } from '#core/values/texts';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { renewFirstView, viewsOf } from './viewsList';

/**
 * Stored names are decoded first, so the name must be passed as plain text. The comparison is
 * exact, including case.
 */
export const isNameInUse = (widget: WidgetRecord, name: string): boolean =>
  viewsOf(widget).some(({ VIEW_DISPLAY_NM }) => htmlDecode(VIEW_DISPLAY_NM) === name);

export function addView(widget: WidgetRecord, view: ViewMetadata): void {
  const { VIEW_ID, VIEW_DISPLAY_NM = '', FLD_BUNDLE_KEY, FLD_OD_GCIF, FLD_OD_USER_NO } = view;
  const added = {
    VIEW_ID,
    VIEW_DISPLAY_NM: bundleText(FLD_BUNDLE_KEY, VIEW_DISPLAY_NM) || VIEW_DISPLAY_NM,
    OD_GCIF: FLD_OD_GCIF,
    OD_USER_NO: FLD_OD_USER_NO,
  };
  widget.VIEWS_LIST = [...viewsOf(widget), added];
}

/**
 * Removes a view. If the widget opened with it, the widget opens with the other view from then on.
 */
export function dropView(widget: WidgetRecord, viewId: string | undefined, other: ViewMetadata) {
  widget.VIEWS_LIST = viewsOf(widget).filter(({ VIEW_ID }) => VIEW_ID !== viewId);
  // Without a view id this changes nothing.
  renewFirstView(widget, viewId, other);
}
