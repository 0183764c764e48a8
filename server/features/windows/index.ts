/*
 * Declares a workspace with two layouts, one for the openers and a carousel for the tips. Its
 * widgets have views without tools, which the browser script fills by their ids.
 */
import { serverScript } from '../../builders/scripts';
import { widget } from '../../builders/widgets';
import { layout, workspace } from '../../builders/workspaces';
import type { Feature } from '../../core/feature';
import texts from './texts.json';

const bundle = 'windows';

/**
 * Derives all names from one id: `OPENERS` gives the widget `OPENERS_APP`, the view `OPENERS_VIEW`
 * and the label key `LBL_OPENERS_APP`.
 */
const empty = (id: string) =>
  widget(`${id}_APP`, 'EMPTY', {
    base: { BUNDLE_KEY: bundle },
    view: {
      VIEW_ID: `${id}_VIEW`,
      VIEW_DISPLAY_NM: `LBL_${id}_APP`,
      FLD_BUNDLE_KEY: bundle,
      FLD_TOOLS_LIST: '',
    },
  });

const openers = empty('OPENERS');
const tips = ['TIP_MESSAGES', 'TIP_WINDOWS', 'TIP_BACK_KEY'].map(empty);

const windowsWorkspace = workspace('WINDOWS_WS', [
  layout('WINDOWS', [openers]),
  layout('WINDOW_TIPS', tips, { LAYOUT_LAYOUT: 'CAROUSEL', POSITION: '2' }),
]);

/** Shows everything that touch screens can open above a workspace. */
export const windows: Feature = {
  workspaces: [windowsWorkspace],
  // The widgets are offered only along with the workspace that holds them.
  widgets: ({ workspaces }) =>
    workspaces.includes(windowsWorkspace.WORKSPACE_ID) ? [openers, ...tips] : [],
  texts,
  modules: serverScript('windows', 'WSPACE_WINDOWS_WS'),
};
