import { bundleMarkup } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { viewsOf } from './savedViews/viewsList';

/**
 * Returns markup. The text may be in the view's own bundle or, on touch screens, in the
 * framework's.
 */
const viewText = ({ FLD_BUNDLE_KEY, SYSTEM_VIEW_ID }: ViewMetadata, key: string): string =>
  bundleMarkup(FLD_BUNDLE_KEY, `${SYSTEM_VIEW_ID}_${key}`, VRB.getFWBundleKey()) ||
  VRB.getFWBundleValue(key);

/** Returns the text of a view without records. */
export const noDataText = (view: ViewMetadata): string => viewText(view, 'NO_DATA_MSG');

/** Returns the text for users who may not see a view's records. */
export const notEntitledText = (view: ViewMetadata): string =>
  viewText(view, 'NOT_ENTITLED_WIDGET');

/**
 * The server sends the permission with the records and, in the list of views, with the metadata.
 */
export function isEntitled(widget: WidgetRecord, additionalData: unknown): boolean {
  if (Object.hasOwn(Object(additionalData), 'ENTL_ERROR')) return false;
  const shown = viewsOf(widget).find(({ VIEW_ID }) => VIEW_ID === widget.VIEW_MD?.VIEW_ID);
  return shown?.IS_ENTITLED !== 'N';
}
