import { bundleMarkup } from '#core/texts/bundleText';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

export interface EmptySettings {
  /** Application code registers its handler under this id. */
  viewId?: string;
  /** The view shows this markup until application code has filled it. */
  waitingText: string;
}

export const emptySettings = ({ VIEW_ID, FLD_BUNDLE_KEY }: ViewMetadata): EmptySettings => ({
  viewId: VIEW_ID,
  waitingText: bundleMarkup(FLD_BUNDLE_KEY, 'LBL_EMPTY_VIEW_LOADING'),
});
