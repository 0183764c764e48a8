import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { type CustomTool, customTools } from '#kit/widgets/frame/customTools';
import { hasToolBar } from '#kit/widgets/frame/headerTools';
import { hasTopBar } from '#kit/widgets/frame/topBar';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ViewTool } from '../tools/customTools';
import type { ToolFlags } from '../tools/toolTable';

/** Views that show a single value, so there is nothing to customise. */
const gauges = ['ANGULARGAUGE', 'HLINEARGAUGE'];

const customizer = (): ViewTool => ({
  MENU_ID: 'chartCustomizeTool',
  DISPLAY_NAME: frameworkText('LBL_CUSTOMIZE_CHART', 'Customize your Chart'),
  TOOL_TYPE: 'ROOT',
  child_nodes: [],
});

const toCustomTool = ({ CUSTOM_TOOLS_ID, DISPLAY_NAME, ...rest }: CustomTool): ViewTool => ({
  MENU_ID: CUSTOM_TOOLS_ID,
  DISPLAY_NAME,
  TOOL_TYPE: rest.TOOL_TYPE,
  child_nodes: rest.child_nodes.map(toCustomTool),
});

/** The bundle of the widget may have a name for the tool. */
const customizerOf = ({ FLD_BUNDLE_KEY }: ViewMetadata): ViewTool[] =>
  customTools({ FLD_BUNDLE_KEY, FLD_CUSTOM_TOOLS_LIST: [customizer()] }).map(toCustomTool);

const read = new WeakMap<ViewMetadata, ViewTool[]>();

/** Returns the tools that a view describes itself, with their names in the user's language. */
export function customToolsOf(view: ViewMetadata): ViewTool[] {
  const known = read.get(view);
  // A faulty list is cached, too, so that its error is logged only once.
  const tools = known ?? customTools(view).map(toCustomTool);
  read.set(view, tools);
  return tools;
}

/** Says which tools a widget with this view has. */
export function toolFlagsOf(view?: ViewMetadata, isOneOfSeveral = false): ToolFlags {
  if (!view) return { CUSTOM_TOOLS: {} };
  const { FLD_VIEW_TYPE, FLD_CHART_TYPE = '', FLD_CUSTOM_TOOLS_LIST } = view;
  const list = String(view.FLD_TOOLS_LIST ?? '');
  const anyCase = list.toUpperCase();
  const isChart = FLD_VIEW_TYPE === 'CHART';
  const isCustomizable = isChart && !gauges.includes(FLD_CHART_TYPE);
  const hasOwnTools = !isEmpty(FLD_CUSTOM_TOOLS_LIST);
  return {
    TOOLS_IND: list !== '',
    HELP_IND: anyCase.includes('HELP'),
    EXCEL_IND: anyCase.includes('EXCEL'),
    PDF_IND: anyCase.includes('PDF'),
    CSV_IND: anyCase.includes('CSV'),
    RTF_IND: anyCase.includes('RTF'),
    FILTER_IND: anyCase.includes('FILTER'),
    REFRESH_IND: anyCase.includes('REFRESH'),
    PRINT_IND: anyCase.includes('PRINT'),
    SHOW_AS_TOOLBAR_IND: hasToolBar(view),
    PREFS_IND: list.includes('gear'),
    COLLAPSE_IND: list.includes('collapse'),
    MAXIMIZE_IND: list.includes('maximize'),
    INIT_COLLAPSED: view.FLD_INIT_COLLAPSED === 'Y',
    CHART_TOOL_IND: isChart && !isEmpty(view.FLD_SWITCHING_CHARTS),
    SWITCH_WIDGET_IND: isOneOfSeveral,
    CUSTOM_TOOLS_IND: isCustomizable || hasOwnTools,
    CUSTOM_TOOLS: isCustomizable ? customizerOf(view) : hasOwnTools ? customToolsOf(view) : {},
    SHOW_TBAR_IND: hasTopBar(view),
  };
}
