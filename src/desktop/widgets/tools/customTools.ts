import { plainText } from '#core/dialogs/plainText';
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

/** A frame that brings the texts of its tools. Any other takes those of the framework. */
export interface ToolFrame {
  vuserBundle?: Record<string, string | undefined>;
}

const suffix = '__CUSTOM';

export const isCustom = (toolId: string): boolean => toolId.includes(suffix);

/** Returns the name of a tool in the user's language. */
export function toolName(
  { MENU_ID, DISPLAY_NAME }: ViewTool,
  { vuserBundle }: ToolFrame = {},
): string {
  if (!DISPLAY_NAME) return MENU_ID;
  if (!vuserBundle) return frameworkText(DISPLAY_NAME, DISPLAY_NAME);
  return plainText(vuserBundle[DISPLAY_NAME] ?? '') || DISPLAY_NAME;
}

const createTool = (
  item: ViewTool,
  handler: ToolSettings['handler'],
  frame?: ToolFrame,
): ToolSettings => ({
  id: `${item.MENU_ID}${suffix}`,
  qtip: toolName(item, frame),
  iconCls: item.MENU_ID,
  handler,
});

/** Makes a tool of each leaf of the tree, in their order. */
export function linearTools(item: ViewTool, frame?: ToolFrame): ToolSettings[] {
  const children = item.child_nodes || [];
  if (children.length > 0) return children.flatMap((child) => linearTools(child, frame));
  const { MENU_ID } = item;
  const run = onWidget((target, element) => target.handleCustomToolAction?.(MENU_ID, element));
  return [createTool(item, run, frame)];
}

/** Makes one tool, which opens a menu when the item has others below it. */
export const menuTool = (item: ViewTool): ToolSettings =>
  createTool(
    item,
    onWidget((target) =>
      item.child_nodes?.length
        ? target.getCustomToolsMenuItems?.(item.MENU_ID)
        : target.handleCustomToolAction?.(item.MENU_ID),
    ),
  );
