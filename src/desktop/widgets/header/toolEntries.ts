import { frameworkText } from '#core/texts/frameworkText';
import { filterRows } from '#kit/lists/filters/filterRows';
import { isList } from '#workspace/widgets/viewTypes';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { QMM } from '../multiView/multiViewModel';
import { toolName, type ViewTool } from '../tools/customTools';
import { actionRows } from '../tools/toolTable';
import { toolText } from '../tools/toolText';
import type { MultiViewHeader } from './headerTypes';

/** An entry of the menu of tools, or of the bar that replaces it. */
export interface ToolEntry {
  text: string;
  iconCls?: string;
  handler(): void;
}

const canFilter = ({ vmd }: MultiViewHeader): boolean =>
  vmd !== undefined && filterRows(new WidgetMetadata(vmd)).length > 0;

/** Returns the actions that a widget offers for the view on show. */
export function toolEntries(header: MultiViewHeader): ToolEntry[] {
  const entries: ToolEntry[] = actionRows
    .filter(({ flag }) => header.IND[flag])
    .map(({ id, iconCls = `x-tool-${id}`, tip, action }) => ({
      text: toolText(...tip),
      iconCls,
      handler: () => header.handleToolAction(header, action),
    }));
  if (canFilter(header)) {
    entries.push({
      text: frameworkText('TOOL_TIPS_FILTER', 'Filter…'),
      iconCls: 'flaticon-filter',
      handler: () => header.filter(),
    });
  }
  return entries;
}

/** Returns entries for the views among which the user can choose, and for changes of the one on show. */
export function viewEntries(header: MultiViewHeader): object[] {
  const [ids, names] = header.getViewSelectorVals();
  const shownId = header.getSelectedViewId() ?? '';
  const choices = ids.slice(1).map((id, index) => ({
    xtype: 'checkitem',
    group: `${header.id}_VIEWS`,
    text: names[index + 1],
    checked: id === shownId,
    handler() {
      // Choosing the view on show again cancels another choice that has not been answered yet.
      if (id === shownId) header.setViewToViewSelector(id);
      else header.replaceRecords(() => header.switchPreference(id));
    },
  }));
  if (!header.getGridCmp()) return choices;
  const shown = header.allViews.find(({ VIEW_ID }) => VIEW_ID === shownId);
  const changes = [
    { text: frameworkText('SAVE_AS_APP_TOOL', 'Save as'), handler: () => header.savePreference() },
  ];
  if (shown && !QMM.isSystemView(shown)) {
    changes.push(
      {
        text: frameworkText('UPDATE_APP_TOOL', 'Update view'),
        handler: () => header.updatePreference(shownId),
      },
      {
        text: frameworkText('REMOVE_APP_TOOL', 'Remove view'),
        handler: () => header.removePreference(shownId),
      },
    );
  }
  if (isList(header.getSelectedViewMd()?.VIEW_MD?.FLD_VIEW_TYPE)) {
    changes.push({
      text: frameworkText('LBL_PREF', 'Preferences'),
      handler: () => header.openPreferences(),
    });
  }
  return [...choices, { xtype: 'separator' }, ...changes];
}

/** Makes an entry of a tool that the view describes itself, with a menu for those below it. */
export const customEntry = (header: MultiViewHeader, tool: ViewTool): object => {
  const { MENU_ID } = tool;
  const text = toolName(tool, { vuserBundle: header.rb });
  const children = tool.child_nodes || [];
  const entry = { itemId: `${MENU_ID}__CUSTOM`, iconCls: MENU_ID, text, tip: text };
  return children.length
    ? { ...entry, menu: children.map((child) => customEntry(header, child)) }
    : {
        ...entry,
        handler: ({ element }: { element: HTMLElement }) =>
          header.handleCustomToolAction(header, MENU_ID, element),
      };
};
