import { LOGGER } from '#core/log/logger';
import { nameInBundle } from '#core/texts/nameInBundle';
import { decode } from '#core/values/encoding';
import { isArray, isString } from '#core/values/kinds';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

/** A tool that a screen adds to the header of a widget, or an entry of its menu. */
export interface CustomTool {
  CUSTOM_TOOLS_ID: string;
  DISPLAY_NAME: string;
  /** "ROOT" for a tool that may have a menu. */
  TOOL_TYPE?: string;
  child_nodes: CustomTool[];
}

type ToolNode = Partial<Omit<CustomTool, 'child_nodes'>> & {
  MENU_ID?: string;
  child_nodes?: ToolNode[] | '';
};

function readNodes(text: unknown): ToolNode[] {
  if (!isString(text) || !text) return isArray(text) ? (text as ToolNode[]) : [];
  try {
    const nodes = decode(text);
    return isArray(nodes) ? (nodes as ToolNode[]) : [];
  } catch (error) {
    LOGGER.error('The custom tools of a widget cannot be read.', error);
    return [];
  }
}

export function customTools(view: ViewMetadata): CustomTool[] {
  const complete = (node: ToolNode): CustomTool => {
    const { CUSTOM_TOOLS_ID = node.MENU_ID ?? '' } = node;
    const DISPLAY_NAME = node.DISPLAY_NAME || CUSTOM_TOOLS_ID;
    return {
      ...node,
      CUSTOM_TOOLS_ID,
      DISPLAY_NAME: nameInBundle(view.FLD_BUNDLE_KEY, DISPLAY_NAME),
      child_nodes: (node.child_nodes || []).map(complete),
    };
  };
  return readNodes(view.FLD_CUSTOM_TOOLS_LIST).map(complete);
}
