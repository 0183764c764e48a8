import { showDialog } from '#core/dialogs/dialog';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import type { StoreEntries } from '../../shell/openAppStore';
import { hasOneLayout, ownWorkspace } from '../../shell/ownWorkspace';
import { buttonBar } from '../../windows/buttonBar';
import { Manager } from './manager';
import { StoreWindow } from './storeWindow';

/** The key of a text, and the text to use without a bundle. */
type Text = [key: string, fallback: string];

interface Way {
  title: Text;
  action: Text;
  /** The window leaves so many pixels of the page free. Without this it is as large as its question. */
  margin?: number;
  /** Says whether this entry applies to the workspace on show. The one for a new workspace always applies. */
  serves?(workspace: WorkspaceDefinition): boolean;
  isRemoval?: boolean;
}

const ways: Record<keyof StoreEntries, Way> = {
  initAppstore: {
    title: ['LBL_CREATE_APPS', 'New workspace'],
    action: ['LBL_CREATE', 'Create'],
    margin: 25,
  },
  updateAppstore: {
    title: ['LBL_UPDATE_APPS', 'Change workspace'],
    action: ['LBL_UPDATE', 'Update'],
    margin: 5,
    serves: hasOneLayout,
  },
  deleteAppstore: {
    title: ['LBL_DELETE_APPS', 'Remove workspace'],
    action: ['LBL_REMOVE', 'Remove'],
    serves: () => true,
    isRemoval: true,
  },
};

function tellFixed(): void {
  showDialog({
    dialogType: 'MESSAGE',
    title: frameworkText('LBL_MESSAGE', 'Message'),
    message: frameworkText('LBL_WORKSPACE_FIXED', "This workspace can't be changed."),
  });
}

function openWindow(way: Way, workspaceId?: string): void {
  const { margin, isRemoval } = way;
  const action = {
    itemId: 'storeBtnAction',
    label: frameworkText(...way.action),
    press() {
      if (isRemoval) {
        // Closed first, since the mask of the request lies over the front window and would be destroyed with it.
        window.close();
        manager.remove();
      } else manager.save();
    },
  };
  const cancel = {
    itemId: 'dialogBtnCancel',
    label: frameworkText('LBL_CANCEL', 'Cancel'),
    press: () => window.escape(),
  };
  const size = margin
    ? { width: innerWidth - margin, height: innerHeight - margin }
    : { width: 300, minHeight: 100 };
  const window = new StoreWindow({
    ...buttonBar([action, cancel], 1),
    ...size,
    rawTitle: frameworkText(...way.title),
    modal: true,
    layout: 'fit',
  });
  // Shown first, since the mask of the manager's request lies over the front window.
  window.show();
  const manager = new Manager({
    workspaceId,
    remove: isRemoval,
    onSaved: () => window.close(),
  });
  window.add(manager.getAppsView());
  window.doLayout();
}

function enter(way: Way): void {
  const { serves } = way;
  const workspace = serves && ownWorkspace();
  if (!serves) openWindow(way);
  else if (workspace && serves(workspace)) openWindow(way, workspace.WORKSPACE_ID);
  else tellFixed();
}

publish('varnel.appstore.Jsutil', {
  initAppstore: () => enter(ways.initAppstore),
  updateAppstore: () => enter(ways.updateAppstore),
  deleteAppstore: () => enter(ways.deleteAppstore),
} satisfies StoreEntries);
