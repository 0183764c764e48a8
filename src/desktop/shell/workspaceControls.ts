import { frameworkText } from '#core/texts/frameworkText';
import { changeWorkspace, removeWorkspace } from './openAppStore';
import { hasOneLayout, ownWorkspace } from './ownWorkspace';

/** A control beside the one for new workspaces. */
interface WorkspaceControl {
  /** Also decides the picture. */
  itemId: string;
  label: string;
  handler(): void;
  /** Says whether the control applies to the workspace on show. */
  isOffered(): boolean;
}

/** Returns the controls with which users change and remove their own workspaces. */
export const workspaceControls = (): WorkspaceControl[] => [
  {
    itemId: 'update-workspace',
    label: frameworkText('LBL_UPDATE_APPS', 'Change workspace'),
    handler: changeWorkspace,
    isOffered() {
      const workspace = ownWorkspace();
      return workspace !== undefined && hasOneLayout(workspace);
    },
  },
  {
    itemId: 'delete-workspace',
    label: frameworkText('LBL_DELETE_APPS', 'Remove workspace'),
    handler: removeWorkspace,
    isOffered: () => ownWorkspace() !== undefined,
  },
];

/** Returns the controls for the workspace on show, for use in menus that are made again for each opening. */
export const offeredControls = (): WorkspaceControl[] =>
  workspaceControls().filter(({ isOffered }) => isOffered());
