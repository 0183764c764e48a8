import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { AppDockItem } from '#workspace/dock/dockModel';
import type { DockIcon } from './dockItems';
import { reopenWidget } from './reopenWidget';

const home: DockIcon = {
  itemId: 'MASTER_ICON',
  iconCls: 'master flaticon-home',
  label: 'HOME',
  handler: () => workspaceMetadata.getWorkspaceManager()?.activate?.('MASTER_PANEL'),
};

/** Returns the icon that opens a closed widget again, or that leads to the landing page. */
export function dockedIcon(entry: AppDockItem): DockIcon {
  if ('isHomeIcon' in entry) return { ...home };
  const { id, label } = entry;
  return { itemId: id, iconCls: id, label, handler: () => reopenWidget(entry) };
}
