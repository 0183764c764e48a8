import { LOGGER } from '#core/log/logger';
import type { DialogConfig } from '#core/needs';
import { vq } from '#core/root';
import { isString } from '#core/values/kinds';
import { type Launch, type LaunchTarget, launchTarget } from '#kit/launching/launch';
import { launchService } from './launchService';
import { displayAppInAWindow } from './windows';

const openers: Partial<Record<LaunchTarget, (launch: Launch) => void>> = {
  dialog: (launch) => new vq.Dialog(launch as DialogConfig & Launch).show(),
  formContainer: ({ formId, containerId }) => launchService({ formId, containerId }),
  widget: ({ widgetId }) => displayAppInAWindow(widgetId),
  // On the phone, fields for the address may follow the id.
  workspace: ({ workspaceId, layoutId, widgetId }) =>
    launchService(workspaceId?.split('&')[0], layoutId, widgetId),
};

/** Runs a launch that code for all bindings describes in the phone's format. A text is the id of a workspace. */
export function launchDescribed(given: object | string): void {
  const launch: Launch = {
    renderType: 'WINDOW',
    ...(isString(given) ? { workspaceId: given } : given),
  };
  const target = launchTarget(launch);
  const open = target && openers[target];
  if (open) open(launch);
  else LOGGER.error('The desktop cannot launch this.', given);
}
