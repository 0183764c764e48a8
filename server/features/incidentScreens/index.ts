/*
 * Gathers the widgets, forms and workspaces of the neighbouring modules into one feature. A widget
 * or form built in those modules takes effect through the arrays they export, so a new one must be
 * added there. The mail container is handed over under its own key, apart from the forms.
 */
import type { Feature } from '../../core/feature';
import { administrationWidgets, administrationWorkspace } from './administration';
import { incidentWorkspace, workspaceWidgets } from './incidentWorkspace';
import { offerForms, offerWidgets, offerWorkspaces } from './offers';
import { officerWidgets } from './officers';
import { partyForms } from './partyForms';
import { lookupWidgets, raisingForms } from './raisingForms';
import { samplesWorkspace, sampleWidgets } from './samples';
import { mailContainer, noticePreview, settlingForms } from './settlingForms';
import texts from './texts.json';
import { workspaceForms } from './workspaceForms';

/** Serves the screens on which incidents are raised, followed and settled. */
export const incidentScreens: Feature = {
  // The first two workspaces are built for the user who asks, because role, group or device
  // changes them. The others are the same for everyone.
  workspaces: (user) => [
    incidentWorkspace(user),
    administrationWorkspace(user),
    ...offerWorkspaces,
    samplesWorkspace,
  ],
  widgets: [
    ...workspaceWidgets,
    ...lookupWidgets,
    noticePreview,
    ...administrationWidgets,
    ...officerWidgets,
    ...offerWidgets,
    ...sampleWidgets,
  ],
  forms: [...workspaceForms, ...partyForms, ...raisingForms, ...settlingForms, ...offerForms],
  formContainers: [mailContainer],
  // The screens of incidents bring their styles with their own workspaces.
  dependencies: {
    WSPACE_INCIDENT_SAMPLES_WS: ['WSPACE_INCIDENT_WS', 'WSPACE_INCIDENT_PRODUCT_WS'],
  },
  texts,
};
