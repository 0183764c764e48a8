import { plainText } from '#core/dialogs/plainText';
import { frameworkText } from '#core/texts/frameworkText';
import { nameInBundle } from '#core/texts/nameInBundle';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import { htmlDecode } from '#core/values/texts';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { hasDateFilter } from '../dateRange';
import { type HeaderTools, hasToolBar, hasTopBar, headerTools } from './headerTools';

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

interface FrameSurroundings {
  /** There is room for the tools beside the title. */
  isWideScreen: boolean;
  /** The user can close the widget and get it back. */
  isDockable: boolean;
}

/** The templates of a frame read these. They would take "N" for true, so flags are booleans. */
export interface FrameFields extends HeaderTools {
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
  /** Shows the tools in a row, not as a menu. */
  SHOW_AS_TOOLBAR: boolean;
  CLOSE_TOOL: boolean;
  [text: `${string}_APP_TOOL` | `TOOLTIP_${string}`]: string;
}

/** Metadata gives a title in several ways, and the first that is a text in the bundle counts. */
function titleOf({ rb = {}, WGT_DISPLAY_NM = '', WGT_TITLE = '', WIDGET_ID }: FramedWidget) {
  const keys = [WGT_DISPLAY_NM, WGT_TITLE, `LBL_${WIDGET_ID}`];
  return keys.map((key) => plainText(rb[key] ?? '')).find(Boolean) ?? htmlDecode(WGT_TITLE);
}

export const hasHeader = ({ PORTLET_REQ, WGT_HEADER_IND }: Partial<FramedWidget>): boolean =>
  PORTLET_REQ === true && WGT_HEADER_IND !== 'N';

export function frameFields(
  md: WidgetMetadata,
  widget: FramedWidget,
  { isWideScreen, isDockable }: FrameSurroundings,
): FrameFields {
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
    ...headerTools(md, COLLAPSED_IND),
    SHOW_AS_TOOLBAR: isWideScreen || hasToolBar(view),
    CLOSE_TOOL: isDockable,
    TOOLTIP_COLLAPSE: frameworkText(COLLAPSED_IND ? 'TOOLTIP_EXPAND' : 'TOOLTIP_COLLAPSE'),
    TOOLTIP_CLOSE: frameworkText('TOOLTIP_CLOSE', 'Close'),
    TOOLTIP_PIN: frameworkText('TOOL_TIPS_PIN', 'More'),
    TOOLTIP_CHART: frameworkText('TOOL_TIPS_CHART', 'Chart type'),
    SAVE_AS_APP_TOOL: frameworkText('SAVE_AS_APP_TOOL', 'Save as'),
    REVERT_APP_TOOL: frameworkText('REVERT_APP_TOOL', 'Revert'),
  };
}

/** Returns what stands in the header once the view is there. */
export function viewTitle({ md }: WidgetMetadata): string {
  const container = md.MULTI_WIDGET_MD;
  if (container) return nameInBundle(container.WIDGET_BUNDLE_KEY, container.WGT_DISPLAY_NM);
  const { FLD_BUNDLE_KEY, VIEW_ID, VIEW_DISPLAY_NM } = md.VIEW_MD ?? {};
  return (
    plainText(VRB.getBundleValue(FLD_BUNDLE_KEY, VIEW_ID ?? '')) ||
    nameInBundle(FLD_BUNDLE_KEY, VIEW_DISPLAY_NM)
  );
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
