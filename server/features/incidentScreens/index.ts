import type { Feature } from '../../core/feature';
import { incidentWidgets, incidentWorkspace } from './incidentWorkspace';
import texts from './texts.json';
import { workspaceForms } from './workspaceForms';

/** Serves the screens on which incidents are raised, followed and settled. */
export const incidentScreens: Feature = {
  workspaces: (user) => [incidentWorkspace(user)],
  widgets: (user) => [...incidentWidgets(user)],
  forms: (user) => [...Object.values(workspaceForms(user))],
  texts,
};
