import type { Feature } from '../../core/feature';
import { actions } from './actions';
import { download } from './download';
import { reportForms } from './forms';
import { reportWidgets, reportWorkspaces } from './screens';
import texts from './texts.json';

/** Lets a seller define reports on the orders, run and schedule them, and download their files. */
export const reports: Feature = {
  workspaces: reportWorkspaces,
  widgets: reportWidgets,
  forms: reportForms,
  texts,
  actions,
  routes: { '/fulfilment/FileAttachDownloadServlet': download },
};
