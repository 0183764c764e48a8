import { leave } from '#kit/leaving/leave';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { AppDockItem } from '#workspace/dock/dockModel';
import type { DockIcon } from './dockItems';
import { reopenWidget } from './reopenWidget';

const home: DockIcon = {
  itemId: 'MASTER_ICON',
  iconCls: 'master flaticon-home',
  label: 'HOME',
  handler: () => {
    const goHome = () => workspaceMetadata.getWorkspaceManager()?.activate?.('MASTER_PANEL');
    // The icon may stand in a window, where a press alone doesn't count as a step of the user's own.
    leave(goHome, undefined, true);
  },
};

/** Returns the icon that opens a closed widget again, or that leads to the landing page. */
export function dockedIcon(entry: AppDockItem): DockIcon {
  if ('isHomeIcon' in entry) return { ...home };
  const { id, label } = entry;
  return { itemId: id, iconCls: id, label, handler: () => reopenWidget(entry) };
}
