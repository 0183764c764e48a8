import { showDialog } from '#core/dialogs/dialog';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import type { StoreEntries } from '../../shell/openAppStore';
import { hasOneLayout, ownWorkspace } from '../../shell/ownWorkspace';
import { buttonBar } from '../../windows/buttonBar';
import { FrameworkWindow } from '../../windows/frameworkWindow';
import { Manager } from './manager';

interface Way {
  titleKey: string;
  actionKey: string;
  /** Without a size the window is as large as its question. */
  margin?: number;
  act(manager: Manager, window: FrameworkWindow): void;
}

const save = (manager: Manager) => manager.save();

const ways = {
  create: { titleKey: 'LBL_CREATE_APPS', actionKey: 'LBL_CREATE', margin: 25, act: save },
  update: { titleKey: 'LBL_UPDATE_APPS', actionKey: 'LBL_UPDATE', margin: 5, act: save },
  remove: {
    titleKey: 'LBL_DELETE_APPS',
    actionKey: 'LBL_REMOVE',
    act(manager, window) {
      manager.remove();
      window.close();
    },
  },
} satisfies Record<string, Way>;

function open({ titleKey, actionKey, margin, act }: Way, given?: object): void {
  const action = {
    itemId: 'storeBtnAction',
    cssClass: 'portal_pos_btn',
    label: frameworkText(actionKey),
    press: () => act(manager, window),
  };
  const cancel = {
    itemId: 'dialogBtnCancel',
    label: frameworkText('LBL_CANCEL', 'Cancel'),
    press: () => window.close(),
  };
  const size = margin
    ? { width: innerWidth - margin, height: innerHeight - margin }
    : { width: 300, minHeight: 100 };
  const window = new FrameworkWindow({
    ...buttonBar([action, cancel], 1),
    ...size,
    rawTitle: frameworkText(titleKey),
    modal: true,
    layout: 'fit',
  });
  // The mask of the first request lies over the window, so that opens first.
  window.show();
  const manager = new Manager(given);
  window.add(manager.getAppsView());
  window.doLayout();
}

/** Opens the store for the workspace on show, if users can do with it what they want to. */
function openForWorkspace(way: Way, isServed: typeof hasOneLayout, given?: object): void {
  const workspace = ownWorkspace();
  if (workspace && isServed(workspace)) {
    open(way, { workspaceId: workspace.WORKSPACE_ID, ...given });
  } else {
    showDialog({
      dialogType: 'MESSAGE',
      title: frameworkText('LBL_MESSAGE', 'Message'),
      message: frameworkText('LBL_WORKSPACE_FIXED', "This workspace can't be changed."),
    });
  }
}

/** Holds the ways into the store. */
const Jsutil: StoreEntries = {
  initAppstore: () => open(ways.create),
  updateAppstore: () => openForWorkspace(ways.update, hasOneLayout),
  deleteAppstore: () => openForWorkspace(ways.remove, () => true, { remove: true }),
};

publish('varnel.appstore.Jsutil', Jsutil);
