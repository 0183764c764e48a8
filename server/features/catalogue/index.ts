/*
 * Gathers the catalogue's workspace, widgets, texts, modules and routes into the one object by
 * which the server knows the feature.
 */
import { readFileSync } from 'node:fs';
import { serverScript } from '../../builders/scripts';
import type { Feature } from '../../core/feature';
import { projectPath } from '../../project';
import { pictureRoutes } from './pictures';
import { catalogueWidgets, catalogueWorkspace } from './screens';
import texts from './texts.json';

/**
 * Read once, when the module loads, so a changed style sheet needs a restart and a missing file
 * makes the import fail.
 */
const styles = readFileSync(projectPath('server', 'features', 'catalogue', 'market.css'), 'utf8');

/** Serves the offers of all sellers to the web pages, the only binding that can show them. */
export const catalogue: Feature = {
  workspaces: [catalogueWorkspace],
  // Without the catalogue's workspace in the list there is no page for these widgets, so none are
  // offered.
  widgets: ({ workspaces }) =>
    workspaces.includes(catalogueWorkspace.WORKSPACE_ID) ? catalogueWidgets : [],
  texts,
  modules: {
    ...serverScript('catalogue', 'MARKET_PAGES'),
    ...serverScript('catalogue', 'WSPACE_CATALOGUE_WS'),
  },
  dependencies: { WSPACE_CATALOGUE_WS: ['MESSAGES', 'SOLD_ORDER'] },
  routes: {
    ...pictureRoutes,
    '/market/styles/market.css': () => ({ type: 'text/css', body: styles }),
  },
};
