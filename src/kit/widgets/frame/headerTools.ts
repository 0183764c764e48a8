import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { viewsOf } from '../../views/savedViews/viewsList';
import { type CustomTool, customTools } from './customTools';
import { hasTopBar } from './topBar';

/** A button in the header of a widget. */
interface Tool {
  TOOL_ID: string;
  /** The name of its picture. */
  ICON: string;
  TEXT: string;
}

/** The template of the header reads this. Fields that say "no" are false, never "N". */
export interface HeaderTools {
  TOOLS: Tool[];
  COLLAPSE_TOOL: boolean;
  CHART_TOOL: boolean;
  SAVED_VIEWS_TOOLS: boolean;
  /** Each opens a list of the widget's views. */
  VIEW_MENUS: Tool[];
  /** There is a choice only between several views. */
  HAS_SAVED_VIEWS: boolean;
  CUSTOM_TOOLS_LIST: CustomTool[];
  /** This is true when the "more" button has any tools behind it. */
  HAS_TOOLS: boolean;
}

const tool = (name: string, TEXT: string): Tool => ({
  TOOL_ID: `portlet_${name}Tool`,
  ICON: name.toLowerCase(),
  TEXT,
});

/** Tools that the metadata names, in the order in which they stand. */
export const namedTools = [
  ['refresh', 'Refresh'],
  ['print', 'Print'],
  ['excel', 'Excel'],
  ['pdf', 'PDF'],
  ['csv', 'CSV'],
  ['rtf', 'RTF'],
] as const;

/** A word counts wherever it stands in the list. */
const toolList = ({ FLD_TOOLS_LIST }: ViewMetadata): string => String(FLD_TOOLS_LIST ?? '');

/** Returns whether all tools are to be in sight, on narrow screens too. */
export const hasToolBar = (view: ViewMetadata): boolean =>
  toolList(view).toUpperCase().includes('SHOWASTOOLBAR');

export function headerTools(md: WidgetMetadata, isCollapsed: boolean): HeaderTools {
  const view = md.getViewMD() ?? {};
  const list = toolList(view);
  const anyCase = list.toUpperCase();
  const isChart = md.isChartView();
  const TOOLS = namedTools
    .filter(([name]) => anyCase.includes(name.toUpperCase()))
    .map(([name, text]) => tool(name, frameworkText(`TOOL_TIPS_${name.toUpperCase()}`, text)));
  if (hasTopBar(view)) TOOLS.push(tool('edit', frameworkText('LBL_EDIT', 'Edit')));
  if (isChart) TOOLS.push(tool('customize', frameworkText('TOOL_TIPS_CUSTOMIZE', 'Customise')));
  if (list.includes('maximize')) {
    TOOLS.push(tool('maximize', frameworkText('TOOL_TIPS_MAXIMIZE', 'Maximise')));
  }
  const others = {
    // Without the tool, nothing could open a widget that starts collapsed.
    COLLAPSE_TOOL: list.includes('collapse') || isCollapsed,
    CHART_TOOL: isChart && !isEmpty(view.FLD_SWITCHING_CHARTS),
    SAVED_VIEWS_TOOLS: list.includes('gear'),
  };
  const CUSTOM_TOOLS_LIST = customTools(view);
  return {
    TOOLS,
    ...others,
    VIEW_MENUS: [
      tool('switch', frameworkText('SWITCH_APP_TOOL', 'Switch view')),
      tool('update', frameworkText('UPDATE_APP_TOOL', 'Update view')),
      tool('remove', frameworkText('REMOVE_APP_TOOL', 'Remove view')),
    ],
    HAS_SAVED_VIEWS: viewsOf(md.md).length > 1,
    CUSTOM_TOOLS_LIST,
    HAS_TOOLS: TOOLS.length + CUSTOM_TOOLS_LIST.length > 0 || Object.values(others).includes(true),
  };
}
