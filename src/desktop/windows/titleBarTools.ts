import type { Listener } from '#core/events/observable';
import { frameworkText } from '#core/texts/frameworkText';
import type { ToolSettings } from '../toolkit/panel/panelTypes';

export type ToolName = 'excel' | 'pin' | 'refresh' | 'pprint' | 'help' | 'close';

/** The ids of the tools, in their order. A tool without an action is for scripts, which find it by its id. */
const ids: Record<ToolName, string> = {
  excel: 'quorvelExcel',
  pin: 'quorvelPin',
  refresh: 'quorvelRefresh',
  pprint: 'quorvelPrint',
  help: 'quorvelHelp',
  close: 'quorvelClose',
};

const tipOf = (name: ToolName): string =>
  ({
    excel: frameworkText('TOOL_TIPS_EXCEL', 'Excel'),
    pin: frameworkText('TOOL_TIPS_PIN', 'Pin'),
    refresh: frameworkText('TOOL_TIPS_REFRESH', 'Refresh'),
    pprint: frameworkText('TOOL_TIPS_PRINT', 'Print'),
    help: frameworkText('TOOL_TIPS_HELP', 'Help'),
    close: frameworkText('TOOLTIP_CLOSE', 'Close'),
  })[name];

/** Makes the tools of a title bar from their names. */
export function titleBarTools(
  names: ToolName[],
  actions: Partial<Record<ToolName, Listener>>,
): ToolSettings[] {
  return (Object.keys(ids) as ToolName[])
    .filter((name) => names.includes(name))
    .map((name) => ({ id: ids[name], qtip: tipOf(name), handler: actions[name] }));
}
