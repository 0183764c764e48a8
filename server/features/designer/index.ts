import type { Feature } from '../../core/feature';
import { appCatalogue } from './catalogue';
import { deleteWorkspace, saveWorkspace } from './savedWorkspaces';
import { designerForm, designerWidgets, designerWorkspace } from './screens';
import texts from './texts.json';

/** Lets users make workspaces of their own from the widgets of the other features. */
export const designer: Feature = {
  workspaces: [designerWorkspace],
  widgets: designerWidgets,
  forms: [designerForm],
  texts,
  actions: {
    'ACTION_APPSTORE_INIT_ACTION / WSDF_CODE': appCatalogue,
    'ACTION_APPSTORE_SAVE / WSDF_CODE': saveWorkspace,
    'ACTION_APPSTORE_DELETE / WSDF_CODE': deleteWorkspace,
  },
};
