import { plainText } from '#core/dialogs/plainText';
import { bundleText } from '#core/texts/bundleText';
import { nameInBundle } from '#core/texts/nameInBundle';
import type { Flag } from '#core/values/flags';
import { htmlDecode } from '#core/values/texts';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { hasDateFilter } from '../dateRange';
import { hasTopBar } from './topBar';

/** What a widget's record, or the code that shows the widget, says about its frame. */
export interface FramedWidget {
  WIDGET_ID: string;
  PORTLET_REQ?: boolean;
  WGT_HEADER_IND?: string;
  CONTAINER_FLAG?: Flag;
  INIT_COLLAPSED?: string;
  WGT_TITLE?: string;
  WGT_DISPLAY_NM?: string;
  /** The texts of the widget's bundle. */
  rb?: Record<string, string>;
}

/** The template of a frame reads these. It would take "N" for true, so flags are booleans. */
export interface FrameFields {
  WIDGET_CLASS: string;
  WIDGET_BODY_CLASS: string;
  WIDGET_TBAR_CLASS: string;
  CONTAINER_FLAG: Flag;
  HEADER_REQ: boolean;
  COLLAPSED_IND: boolean;
  GLOBAL_DATE_FILTER: boolean;
  TBAR_REQD: boolean;
  WGT_DETL_MSG_IND: boolean;
  WGT_FOOTER_IND: boolean;
  WGT_TITLE: string;
}

/** Metadata gives a title in several ways, and the first that is a text in the bundle counts. */
function titleOf({ rb = {}, WGT_DISPLAY_NM = '', WGT_TITLE = '', WIDGET_ID }: FramedWidget) {
  const keys = [WGT_DISPLAY_NM, WGT_TITLE, `LBL_${WIDGET_ID}`];
  return keys.map((key) => plainText(rb[key] ?? '')).find(Boolean) ?? htmlDecode(WGT_TITLE);
}

export const hasHeader = ({ PORTLET_REQ, WGT_HEADER_IND }: Partial<FramedWidget>): boolean =>
  PORTLET_REQ === true && WGT_HEADER_IND !== 'N';

export function frameFields(md: WidgetMetadata, widget: FramedWidget): FrameFields {
  const view = md.getViewMD() ?? {};
  const COLLAPSED_IND = view.FLD_INIT_COLLAPSED === 'Y' && widget.INIT_COLLAPSED !== 'N';
  const HEADER_REQ = hasHeader(widget);
  return {
    WIDGET_CLASS: 'panel',
    WIDGET_BODY_CLASS: 'panel-body',
    // Without a header there is no tool that could open the bar.
    WIDGET_TBAR_CLASS: HEADER_REQ ? 'hidden' : '',
    CONTAINER_FLAG: widget.CONTAINER_FLAG || 'N',
    HEADER_REQ,
    COLLAPSED_IND,
    GLOBAL_DATE_FILTER: hasDateFilter(view),
    TBAR_REQD: hasTopBar(view),
    WGT_DETL_MSG_IND: view.FLD_DETAIL_MSG_IND === 'Y',
    WGT_FOOTER_IND: Object.values(md.getBBarButtons()).some((buttons) => buttons.length > 0),
    WGT_TITLE: titleOf(widget),
  };
}

/** Returns what stands in the header once the view is there. */
export function viewTitle({ md }: WidgetMetadata): string {
  const container = md.MULTI_WIDGET_MD;
  if (container) return nameInBundle(container.WIDGET_BUNDLE_KEY, container.WGT_DISPLAY_NM);
  const { FLD_BUNDLE_KEY, VIEW_ID, VIEW_DISPLAY_NM } = md.VIEW_MD ?? {};
  return bundleText(FLD_BUNDLE_KEY, VIEW_ID ?? '') || nameInBundle(FLD_BUNDLE_KEY, VIEW_DISPLAY_NM);
}

/** Returns the title that the header finally shows: that of the view, else that of the widget. */
export const frameTitle = (md: WidgetMetadata, widget: FramedWidget): string =>
  viewTitle(md) || titleOf(widget);

/** Returns the title by which the user finds a closed widget again. */
export function dockTitle({ md }: WidgetMetadata, widgetTitle: string): string {
  if (!md.VIEW_MD) return widgetTitle;
  const { FLD_BUNDLE_KEY, VIEW_ID, VIEW_DISPLAY_NM } = md.VIEW_MD;
  return nameInBundle(FLD_BUNDLE_KEY, VIEW_DISPLAY_NM) || `?${VIEW_ID}?`;
}
