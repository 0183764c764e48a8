/*
 * Turns the record of a shortcut into a launch and passes it to `open`, unless the handler
 * registered for the app objects. The type of the app decides both what the launch contains and
 * how strictly the handler's answer is read. Modeler apps go straight to the modeler without
 * asking a handler.
 */
import type { Listener } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { ACHR } from '#core/registries/handlerRegistries';
import { vq } from '#core/root';
import { isFunction } from '#core/values/kinds';
import type { AppRecord } from '#metadata/holders/appContainers';
import { launchState } from '../layouts/launchState';
import type { Launch } from './launch';

interface AppLaunch {
  launch: Launch;
  /** With this, a handler that returns nothing stops the launch. Otherwise only false does. */
  needsConsent?: boolean;
}

/**
 * Returns undefined for a type or renderer that it does not know, which `launchApp` logs instead
 * of opening.
 */
function launchOf(app: AppRecord): AppLaunch | undefined {
  const { APP_TYPE, RENDERER_TYPE, WIDGET_ID, FORM_CONTAINER_ID } = app;
  const { WORKSPACE_ID: workspaceId, LAYOUT_ID: layoutId } = app;
  if (APP_TYPE === 'WIDGET' && RENDERER_TYPE === 'WINDOW') {
    return { launch: { widgetId: WIDGET_ID }, needsConsent: true };
  }
  if (APP_TYPE === 'WIDGET' && RENDERER_TYPE === 'INLINE') {
    return { launch: { workspaceId, layoutId, widgetId: WIDGET_ID } };
  }
  if (APP_TYPE === 'FORM') {
    // For a form, `WIDGET_ID` holds the form's id.
    return { launch: { formId: WIDGET_ID, containerId: FORM_CONTAINER_ID }, needsConsent: true };
  }
  if (APP_TYPE === 'LAYOUT') return { launch: { workspaceId, layoutId } };
  return APP_TYPE === 'WORKSPACE' ? { launch: { workspaceId } } : undefined;
}

function isStopped(app: AppRecord, needsConsent = false, scope: object = launchState): boolean {
  const handler = ACHR.getHandler(app.APP_ID);
  // An app without a handler is free to open.
  if (!isFunction(handler)) return false;
  const answer = (handler as Listener).call(scope, app);
  // A handler that returns undefined or 0 stops a window or a form, but not an inline widget.
  return needsConsent ? !answer : answer === false;
}

/**
 * Opens the app of a shortcut, unless business code refuses. With a launcher, which becomes the
 * handlers' `this`, all of them have to consent.
 */
export function launchApp(app: AppRecord, open: (launch: Launch) => void, launcher?: object): void {
  if (app.APP_TYPE === 'MODELER') {
    if (app.WIDGET_ID) vq.modeler.launch(app.WIDGET_ID, 'INIT');
    return;
  }
  const found = launchOf(app);
  // The handler runs only once a launch has been found.
  if (!found) LOGGER.error('Error On Launch Configuragtion', app);
  else if (!isStopped(app, found.needsConsent || Boolean(launcher), launcher)) open(found.launch);
}
