import { isObject } from '#core/values/kinds';
import type { LaunchConfiguration } from './launchConfiguration';
import { displayFormInAWindow } from './windows';
import { goToWorkspace } from './workspaceSteps';

export interface FormTarget {
  formId?: string;
  containerId?: string;
}

/** The first step of every launch: opens a form in its container, or a widget of a workspace. */
export function launchService(
  target?: string | FormTarget | null,
  layoutId?: string,
  appId?: string,
  serviceId?: string,
  configuration?: LaunchConfiguration,
): void {
  if (isObject(target)) {
    const { formId, containerId } = target as FormTarget;
    if (formId && containerId) displayFormInAWindow(formId, containerId);
  } else if (target) goToWorkspace(target as string, layoutId, appId, serviceId, configuration);
}
