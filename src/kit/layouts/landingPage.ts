import { stringToBoolean } from '#core/values/flags';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';

export const isDesignSet = (): boolean => stringToBoolean(systemPreferences.getDesignVarnelInd());

/** Says whether there is a landing page. A user who can open only one workspace doesn't need it. */
export function hasLandingPage(): boolean {
  const { length } = workspaceMetadata.getWorkspaces();
  const fewest = isDesignSet() ? 1 : 2;
  return length === 0 || (applicationLayout.isLandingPageRequired() && length >= fewest);
}
