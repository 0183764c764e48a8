import { stringToBoolean } from '#core/values/flags';
import { systemPreferences } from '#metadata/preferences/preferences';

export const isRedesigned = () => stringToBoolean(systemPreferences.getRedesignVarnelInd());

/** Returns whether the menus of workspaces are accordions, which stand in the redesign's panel. */
export const isAccordion = () =>
  isRedesigned() && systemPreferences.getWorkspaceMenuRenderType() === 'ACCORDION';
