import { frameworkText } from '#core/texts/frameworkText';
import { isArray } from '#core/values/kinds';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { Panel } from '../../toolkit/panel/panel';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import { closePlainFrame } from './closePlainFrame';
import { type CustomTool, isCustom, linearTools, menuTool } from './customTools';
import { onFrame } from './toolActions';
import { type ToolFlags, toolTable } from './toolTable';
import './frameTools.css';

export type { ToolFlags };

const closeTool = (): ToolSettings => ({
  id: 'close',
  qtip: frameworkText('TOOL_TIPS_CLOSE', 'Close'),
  handler: onFrame('handleClose', closePlainFrame),
});

/**
 * Returns the tools for the title bar of a frame. They work on the frame's first child, and all but the last
 * are out of sight until that asks for them.
 */
export const getTools = (): ToolSettings[] => [
  ...toolTable.map(({ id, tip, iconCls, handler }) => ({
    id,
    qtip: frameworkText(...tip),
    iconCls,
    handler,
    hidden: true,
  })),
  closeTool(),
];

const onceCollapsed = new WeakSet<Panel>();

/** A view reports after each drawing, but only the first report may close what the user has opened since. */
function collapseAtFirst(frame: Panel): void {
  if (onceCollapsed.has(frame)) return;
  onceCollapsed.add(frame);
  frame.collapse();
}

function replaceCustomTools(frame: Panel, flags: ToolFlags, isLinear: boolean): void {
  for (const id of Object.keys(frame.toolMap).filter(isCustom)) frame.removeTool(id);
  const { CUSTOM_TOOLS_IND, CUSTOM_TOOLS } = flags;
  const items: CustomTool[] = CUSTOM_TOOLS_IND && isArray(CUSTOM_TOOLS) ? CUSTOM_TOOLS : [];
  const tools = isLinear ? items.flatMap(linearTools) : items.map(menuTool);
  // The tool that closes the frame stays the last one. A window has its own.
  const close = frame.tool('close') ?? frame.addTool(closeTool());
  for (const tool of tools) close.element.before(frame.addTool(tool).element);
}

/** Shows the tools that the view in a frame has a use for. */
export function showToolIcon(frame: Panel, flags: ToolFlags): void {
  if (frame.isDestroyed) return;
  const mode = systemPreferences.getToolsAsLinearFlag() === 'Y' ? 'linear' : 'menu';
  for (const { id, flag, mode: ownMode = mode } of toolTable) {
    if (ownMode === mode) frame.tool(id)?.setVisible(Boolean(flags[flag]));
  }
  if (flags.INIT_COLLAPSED) collapseAtFirst(frame);
  // Nothing else could open a closed frame.
  if (frame.collapsed) frame.tool('toggle')?.setVisible(true);
  replaceCustomTools(frame, flags, mode === 'linear');
}
