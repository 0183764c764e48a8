import type { Panel } from '../../toolkit/panel/panel';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import { currentMode, settingsOf } from './frameTools';
import { type ToolFlags, type ToolRow, toolTable } from './toolTable';

/** In a lookup the user only searches for a record, so the tools that change the widget are left out. */
const rows = (): ToolRow[] =>
  currentMode() === 'menu'
    ? toolTable.filter(({ id }) => id === 'pin')
    : toolTable.filter(({ id, mode }) => mode === 'linear' && id !== 'rtf');

/** Returns the tools for the window of a lookup. They are hidden until its list shows them. */
export const getLookUpTools = (): ToolSettings[] => rows().map(settingsOf);

/** Shows the tools that the list can use. */
export function showLookUpTools(window: Panel, flags: ToolFlags): void {
  for (const { id, flag } of rows()) window.tool(id)?.setVisible(Boolean(flags[flag]));
}
