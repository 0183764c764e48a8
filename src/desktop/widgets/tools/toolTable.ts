import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import type { ViewTool } from './customTools';
import { onFrame, onWidget } from './toolActions';

/** The tools that a view can use. One that is absent counts as false. */
export interface ToolFlags {
  TOOLS_IND?: boolean;
  HELP_IND?: boolean;
  EXCEL_IND?: boolean;
  PDF_IND?: boolean;
  CSV_IND?: boolean;
  FILTER_IND?: boolean;
  REFRESH_IND?: boolean;
  PRINT_IND?: boolean;
  RTF_IND?: boolean;
  PREFS_IND?: boolean;
  CHART_TOOL_IND?: boolean;
  MAXIMIZE_IND?: boolean;
  /** The user can show the tools in a bar of their own. */
  SHOW_AS_TOOLBAR_IND?: boolean;
  COLLAPSE_IND?: boolean;
  INIT_COLLAPSED?: boolean;
  CUSTOM_TOOLS_IND?: boolean;
  /** A view without such tools may have an empty record here. */
  CUSTOM_TOOLS?: ViewTool[] | Record<string, never>;
  /** The widget is one of several, among which the user switches. */
  SWITCH_WIDGET_IND?: boolean;
  /** The view has a form of its own above it. */
  SHOW_TBAR_IND?: boolean;
}

export interface ToolRow extends Pick<ToolSettings, 'id' | 'iconCls' | 'handler'> {
  /** The key of the tip, and the text without a bundle. */
  tip: [key: string, text: string];
  flag: keyof ToolFlags;
  /** An installation either has a button for each action, or a few buttons that open menus. */
  mode?: 'linear' | 'menu';
}

/** A tool that runs an action of the view. */
export interface ActionRow extends ToolRow {
  action: string;
}

const linear = (
  id: string,
  flag: keyof ToolFlags,
  action: string,
  tip: ToolRow['tip'],
  iconCls?: string,
): ActionRow => ({
  id,
  flag,
  action,
  tip,
  iconCls,
  mode: 'linear',
  handler: onWidget((target) => target.handleToolAction?.(action)),
});

/** The actions of a widget's tools, in the order in which the menu and the bar show them. */
export const actionRows: ActionRow[] = [
  linear('help', 'HELP_IND', 'HELP', ['TOOL_TIPS_HELP', 'Help']),
  linear('excel', 'EXCEL_IND', 'EXCEL', ['TOOL_TIPS_EXCEL', 'Excel'], 'flaticon-excel'),
  linear('pdf', 'PDF_IND', 'PDF', ['TOOL_TIPS_PDF', 'PDF'], 'flaticon-pdf'),
  linear('csv', 'CSV_IND', 'CSV', ['TOOL_TIPS_CSV', 'CSV'], 'flaticon-csv'),
  linear(
    'clearFilter',
    'FILTER_IND',
    'FILTER',
    ['TOOL_TIPS_CLEAR_FILTER', 'Clear filter'],
    'filter',
  ),
  linear('refresh', 'REFRESH_IND', 'REFRESH', ['TOOL_TIPS_REFRESH', 'Refresh']),
  linear('print', 'PRINT_IND', 'PRINT', ['TOOL_TIPS_PRINT', 'Print']),
  linear('rtf', 'RTF_IND', 'RTF', ['TOOLTIP_RTF', 'RTF'], 'flaticon-rtf'),
];

/** The tools of a frame in their order. The tools of the view and the one that closes the frame follow them. */
export const toolTable: ToolRow[] = [
  {
    id: 'toggle',
    flag: 'COLLAPSE_IND',
    tip: ['LBL_COLLAPSE', 'Collapse'],
    handler: (_event, _element, frame) => frame.toggleCollapse(),
  },
  {
    id: 'maximize',
    flag: 'MAXIMIZE_IND',
    tip: ['TOOL_TIPS_MAXIMIZE', 'Maximise'],
    handler: onFrame('handleMaximize'),
  },
  ...actionRows,
  {
    id: 'switchWidget',
    flag: 'SWITCH_WIDGET_IND',
    tip: ['TOOL_TIPS_SWITCH_WIDGET', 'Other widgets'],
    handler: onWidget((target) => target.getSwitchMenu?.()),
  },
  {
    id: 'switchChart',
    flag: 'CHART_TOOL_IND',
    mode: 'menu',
    tip: ['TOOL_TIPS_CHART', 'Chart type'],
    handler: onWidget((target) => target.getSwitchChartIcon?.()),
  },
  {
    id: 'switchView',
    flag: 'CHART_TOOL_IND',
    mode: 'menu',
    tip: ['TOOL_TIPS_SWITCH_VIEW', 'Chart or table'],
    handler: onWidget((target) => target.getSwitchViewIcon?.()),
  },
  {
    id: 'pref',
    flag: 'PREFS_IND',
    mode: 'menu',
    tip: ['TOOL_TIPS_PREF', 'Saved views'],
    handler: onWidget((target) => target.getPreferenceMenuItems?.()),
  },
  {
    id: 'pin',
    flag: 'TOOLS_IND',
    mode: 'menu',
    tip: ['TOOL_TIPS_PIN', 'More'],
    handler: onWidget((target) => target.getToolsMenuItems?.()),
  },
];
