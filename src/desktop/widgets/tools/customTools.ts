import { frameworkText } from '#core/texts/frameworkText';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import { onWidget } from './toolActions';

/** A tool that a view describes itself. Tools may form a tree. */
export interface ViewTool {
  /** The id of the action and of the icon. */
  MENU_ID: string;
  /** A text, or the key of one. */
  DISPLAY_NAME?: string;
  TOOL_TYPE?: string;
  child_nodes?: ViewTool[] | '';
}

const suffix = '__CUSTOM';

export const isCustom = (toolId: string): boolean => toolId.includes(suffix);

const createTool = (
  { MENU_ID, DISPLAY_NAME }: ViewTool,
  handler: ToolSettings['handler'],
): ToolSettings => ({
  id: `${MENU_ID}${suffix}`,
  qtip: DISPLAY_NAME ? frameworkText(DISPLAY_NAME, DISPLAY_NAME) : MENU_ID,
  iconCls: MENU_ID,
  handler,
});

const actionTool = (item: ViewTool): ToolSettings =>
  createTool(
    item,
    onWidget((target, element) => target.handleCustomToolAction?.(item.MENU_ID, element)),
  );

/** Makes a tool of each leaf of the tree, in their order. */
export function linearTools(item: ViewTool): ToolSettings[] {
  const children = item.child_nodes || [];
  return children.length > 0 ? children.flatMap(linearTools) : [actionTool(item)];
}

/** Makes one tool, which opens a menu when the item has others below it. */
export const menuTool = (item: ViewTool): ToolSettings =>
  item.child_nodes?.length
    ? createTool(
        item,
        onWidget((target) => target.getCustomToolsMenuItems?.(item.MENU_ID)),
      )
    : actionTool(item);
