import { nameInBundle } from '#core/texts/nameInBundle';
import { isEmpty } from '#core/values/kinds';
import { viewsOf } from '#kit/views/savedViews/viewsList';
import type { ChildWidget, SavedView } from '#workspace/widgets/widgetRecords';
import { QMM } from '../../widgets/multiView/multiViewModel';

/** A menu entry that opens a view of a child. */
export interface SwitchEntry {
  iconCls: string;
  text: string;
  /** The id of the child. */
  widgetId: string;
  selviewid: string;
  handler(): void;
}

export interface SwitchOptions {
  /** The default view of each child. */
  WIDGET_MENU: SwitchEntry[];
  /** The views that users have saved. */
  VIEW_MENU: SwitchEntry[];
}

const iconOfDefault = 'default-preference';

/** Returns the views of a child. When they have loaded, the model also knows those that the user has saved since. */
const currentViews = (child: ChildWidget): SavedView[] =>
  QMM.getViewsList(child.WIDGET_ID) ?? viewsOf(child);

export function switchOptions(
  children: ChildWidget[],
  bundleKey: string,
  shownViewId: string | undefined,
  open: (widgetId: string, viewId: string) => void,
): SwitchOptions {
  const options: SwitchOptions = { WIDGET_MENU: [], VIEW_MENU: [] };
  for (const child of children) {
    const { WIDGET_ID: widgetId, WIDGET_BUNDLE_KEY } = child;
    for (const view of currentViews(child)) {
      const { VIEW_ID: selviewid = '', VIEW_DISPLAY_NM, DEFAULT_VIEW_IND } = view;
      const entry = { widgetId, selviewid, handler: () => open(widgetId, selviewid) };
      if (DEFAULT_VIEW_IND === 'Y') {
        const text = nameInBundle(WIDGET_BUNDLE_KEY, VIEW_DISPLAY_NM);
        options.WIDGET_MENU.push({ ...entry, text, iconCls: iconOfDefault });
      } else if (DEFAULT_VIEW_IND === 'N') {
        const isShown = !isEmpty(selviewid) && selviewid === shownViewId;
        const iconCls = isShown ? 'selected-preference' : 'user-defined-preference';
        // If a saved view is the default, the system's view is listed here.
        const text = nameInBundle(bundleKey, VIEW_DISPLAY_NM, WIDGET_BUNDLE_KEY);
        options.VIEW_MENU.push({ ...entry, text, iconCls });
      }
    }
  }
  return options;
}

const separator = { xtype: 'separator' };

/** Returns the menu entries, grouped by child. Only the child on show also offers its saved views. */
export function switchMenu({ WIDGET_MENU, VIEW_MENU }: SwitchOptions, shownId?: string): object[] {
  return WIDGET_MENU.flatMap((entry): object[] => {
    const { widgetId, text } = entry;
    const saved = VIEW_MENU.filter((view) => view.widgetId === widgetId);
    if (!saved.length) return [entry, separator];
    const menu = widgetId === shownId ? [entry, separator, ...saved] : [entry];
    return [{ iconCls: iconOfDefault, text, menu }, separator];
  });
}
