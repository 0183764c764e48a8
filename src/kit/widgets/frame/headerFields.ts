import { frameworkText } from '#core/texts/frameworkText';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { type HeaderTools, hasToolBar, headerTools } from './headerTools';

interface HeaderSurroundings {
  isCollapsed: boolean;
  /** There is room for the tools beside the title. */
  isWideScreen: boolean;
  /** The user can close the widget and get it back. */
  isDockable: boolean;
}

/** The template of a widget's header reads these, too. */
export interface HeaderFields extends HeaderTools {
  /** Shows the tools in a row, not as a menu. */
  SHOW_AS_TOOLBAR: boolean;
  CLOSE_TOOL: boolean;
  [text: `${string}_APP_TOOL` | `TOOLTIP_${string}`]: string;
}

export function headerFields(
  md: WidgetMetadata,
  { isCollapsed, isWideScreen, isDockable }: HeaderSurroundings,
): HeaderFields {
  return {
    ...headerTools(md, isCollapsed),
    SHOW_AS_TOOLBAR: isWideScreen || hasToolBar(md.getViewMD() ?? {}),
    CLOSE_TOOL: isDockable,
    TOOLTIP_COLLAPSE: frameworkText(isCollapsed ? 'TOOLTIP_EXPAND' : 'TOOLTIP_COLLAPSE'),
    TOOLTIP_CLOSE: frameworkText('TOOLTIP_CLOSE', 'Close'),
    TOOLTIP_PIN: frameworkText('TOOL_TIPS_PIN', 'More'),
    TOOLTIP_CHART: frameworkText('TOOL_TIPS_CHART', 'Chart type'),
    SAVE_AS_APP_TOOL: frameworkText('SAVE_AS_APP_TOOL', 'Save as'),
    REVERT_APP_TOOL: frameworkText('REVERT_APP_TOOL', 'Revert'),
  };
}
