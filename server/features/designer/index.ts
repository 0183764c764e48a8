import type { Feature } from '../../core/feature';
import { appCatalogue, deleteWorkspace, saveWorkspace } from './appStore';

/** Lets users make workspaces of their own from the widgets of the other features. */
export const designer: Feature = {
  actions: {
    'ACTION_APPSTORE_INIT_ACTION / WSDF_CODE': appCatalogue,
    'ACTION_APPSTORE_SAVE / WSDF_CODE': saveWorkspace,
    'ACTION_APPSTORE_DELETE / WSDF_CODE': deleteWorkspace,
  },
};
