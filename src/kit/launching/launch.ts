import type { ReplayedEvent } from './replay';

/** Describes what to open. A window that a launch opens is built from all of it. */
export interface Launch {
  /** May include more pairs for the address: "ORDERS_WS&TAB=2". */
  workspaceId?: string;
  layoutId?: string;
  widgetId?: string;
  formId?: string;
  /** Names the container for the form. */
  containerId?: string;
  /** Names the widget that the container replaces. */
  appWidget?: string;
  /** "APP" draws a form into the page, once its widget is there. */
  renderType?: string;
  modalContent?: unknown;
  dialogType?: string;
  /** An existing form. */
  fm?: object;
  /** Closes the last window first. */
  closePrevModal?: boolean;
  /** The workspace that has opened for the launch. */
  currWSId?: string;
  /** Runs when the window shows. */
  callback?: unknown;
  /** "SERVICE" repeats an event on the widget, once it is there. */
  launchType?: string;
  serviceData?: ReplayedEvent;
  [field: string]: unknown;
}

export type LaunchTarget = 'content' | 'dialog' | 'formContainer' | 'form' | 'widget' | 'workspace';

/** Returns one target, although a launch may name several. Returns undefined when it names none. */
export function launchTarget(launch: Launch): LaunchTarget | undefined {
  const { renderType, formId, containerId, widgetId, workspaceId, layoutId } = launch;
  if (launch.modalContent) return 'content';
  if (launch.dialogType) return 'dialog';
  if (renderType === 'WINDOW') {
    if (formId) return containerId ? 'formContainer' : 'form';
    if (widgetId && !workspaceId && !layoutId) return 'widget';
  }
  return workspaceId ? 'workspace' : undefined;
}
