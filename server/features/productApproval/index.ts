import type { Feature } from '../../core/feature';
import { approvalWidgets, approvalWorkspace } from './screens';
import texts from './texts.json';

/** Serves the screen on which an administrator reviews the incidents about offers of the catalogue. */
export const productApproval: Feature = {
  workspaces: [approvalWorkspace],
  widgets: approvalWidgets,
  texts,
};
