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

function tipOf({ MENU_ID, DISPLAY_NAME }: ViewTool, { vuserBundle }: ToolFrame = {}): string {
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
  qtip: tipOf(item, frame),
  iconCls: item.MENU_ID,
  handler,
});

const actionTool = (item: ViewTool, frame?: ToolFrame): ToolSettings =>
  createTool(
    item,
    onWidget((target, element) => target.handleCustomToolAction?.(item.MENU_ID, element)),
    frame,
  );

/** Makes a tool of each leaf of the tree, in their order. */
export function linearTools(item: ViewTool, frame?: ToolFrame): ToolSettings[] {
  const children = item.child_nodes || [];
  return children.length > 0
    ? children.flatMap((child) => linearTools(child, frame))
    : [actionTool(item, frame)];
}

/** Makes one tool, which opens a menu when the item has others below it. */
export const menuTool = (item: ViewTool): ToolSettings =>
  item.child_nodes?.length
    ? createTool(
        item,
        onWidget((target) => target.getCustomToolsMenuItems?.(item.MENU_ID)),
      )
    : actionTool(item);
