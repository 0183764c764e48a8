import { frameworkText } from '#core/texts/frameworkText';
import { isArray } from '#core/values/kinds';
import { leave } from '#kit/leaving/leave';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { Panel } from '../../toolkit/panel/panel';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import { closePlainFrame } from './closePlainFrame';
import { isCustom, linearTools, menuTool, type ViewTool } from './customTools';
import { onFrame } from './toolActions';
import { type ToolFlags, type ToolRow, toolTable } from './toolTable';
import { toolText } from './toolText';
import './frameTools.css';

export type { ToolFlags };

const closeFrame = onFrame('handleClose', closePlainFrame);

const closeTool = (): ToolSettings => ({
  id: 'close',
  qtip: frameworkText('TOOL_TIPS_CLOSE', 'Close'),
  handler: (event, element, frame, tool) =>
    leave(() => closeFrame?.(event, element, frame, tool), frame.element, true),
});

export const settingsOf = ({ id, tip, iconCls, handler }: ToolRow): ToolSettings => ({
  id,
  qtip: toolText(...tip),
  iconCls,
  handler,
  hidden: true,
});

/** Tools that change the frame itself. A window has its own. */
const ofFrames = ['toggle', 'maximize', 'switchWidget'];

/**
 * Returns the tools for the title bar of a frame. They work on the frame's first child. All but the last are hidden
 * until that child shows them.
 */
export const getTools = (): ToolSettings[] => [
  ...toolTable.filter(({ id }) => id !== 'rtf').map(settingsOf),
  closeTool(),
];

/** Returns the tools for a window that shows one widget. The window has its own tool to close. */
export const getWindowTools = (): ToolSettings[] =>
  toolTable.filter(({ id }) => !ofFrames.includes(id)).map(settingsOf);

type Mode = ToolRow['mode'];

export const currentMode = (): Mode =>
  systemPreferences.getToolsAsLinearFlag() === 'Y' ? 'linear' : 'menu';

function customToolsFor({ CUSTOM_TOOLS_IND, CUSTOM_TOOLS }: ToolFlags, mode: Mode): ToolSettings[] {
  const items: ViewTool[] = CUSTOM_TOOLS_IND && isArray(CUSTOM_TOOLS) ? CUSTOM_TOOLS : [];
  return mode === 'linear' ? items.flatMap((item) => linearTools(item)) : items.map(menuTool);
}

/** Returns the tools for a title bar whose tools are replaced with each view. */
export function toolsFor(flags: ToolFlags): ToolSettings[] {
  const mode = currentMode();
  const rows = toolTable.filter(
    ({ id, flag, mode: ownMode }) => !ofFrames.includes(id) && ownMode === mode && flags[flag],
  );
  return [
    ...rows.map((row) => ({ ...settingsOf(row), hidden: false })),
    ...customToolsFor(flags, mode),
  ];
}

const onceCollapsed = new WeakSet<Panel>();

/** Collapses a frame only once. The view reports after each drawing, and the user may have opened the frame since. */
function collapseAtFirst(frame: Panel): void {
  if (onceCollapsed.has(frame)) return;
  onceCollapsed.add(frame);
  frame.collapse();
}

function replaceCustomTools(frame: Panel, tools: ToolSettings[]): void {
  for (const id of Object.keys(frame.toolMap).filter(isCustom)) frame.removeTool(id);
  // The closing tool stays the last one. A window has its own.
  const close = frame.tool('close') ?? frame.addTool(closeTool());
  for (const tool of tools) close.element.before(frame.addTool(tool).element);
}

/** Shows the tools that the view in a frame can use. */
export function showToolIcon(frame: Panel, flags: ToolFlags): void {
  if (frame.isDestroyed) return;
  const mode = currentMode();
  for (const { id, flag, mode: ownMode = mode } of toolTable) {
    if (ownMode === mode) frame.tool(id)?.setVisible(Boolean(flags[flag]));
  }
  if (flags.INIT_COLLAPSED) collapseAtFirst(frame);
  // Without this tool the user couldn't open a collapsed frame.
  if (frame.collapsed) frame.tool('toggle')?.setVisible(true);
  replaceCustomTools(frame, customToolsFor(flags, mode));
}
