/*
 * Turns a launch request into a window, dialog, form, widget or workspace. launchService copies
 * and completes the request, launchTarget picks the kind of target, and the openers table runs the
 * function for it. A workspace takes longer: openWorkspace announces the launch, changes the
 * address and leaves scrollWidget to finish once the widget shows up. The waiting launch is state
 * shared through workspaceLaunch. Importing the module is enough to publish the functions on
 * launchState and vq.launch.
 */
import { LOGGER } from '#core/log/logger';
import type { DialogConfig } from '#core/needs';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { isFunction, isString } from '#core/values/kinds';
import type { FormManager } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import { type Launch, type LaunchTarget, launchTarget } from '#kit/launching/launch';
import { launchApp } from '#kit/launching/launchApp';
import { openInContainer } from '#kit/launching/openForm';
import { withForm } from '#kit/launching/withForm';
import {
  announceLaunch,
  endWaitingLaunch,
  followLaunch,
  isReached,
  isUnderWay,
} from '#kit/launching/workspaceLaunch';
import { launchState } from '#kit/layouts/launchState';
import { announceToLaunch } from '#kit/views/viewAnnouncements';
import { isDocked } from '#kit/widgets/frame/docking';
import { whenLoaded } from '#kit/windows/failedModule';
import type { AppRecord } from '#metadata/holders/appContainers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { View } from '#workspace/contract/view';
import type { WindowConfiguration } from '#workspace/contract/window';
import { widgets } from '#workspace/widgets/widgets';
import { HashManager } from '../shell/router';
import { showLookupWin } from '../windows/lookupWindow';
import { modalManager } from '../windows/modalManager';
import type { ReachedView } from './replayEvent';
import { scrollToWidget } from './scrollToWidget';

declare global {
  interface VqAppContainerUtil {
    launchService?: typeof launchService;
    scrollWidget?: typeof scrollWidget;
    displayAppInAWindow?: typeof displayAppInAWindow;
    displayFormInAWindow?: typeof displayFormInAWindow;
  }
}

type WindowLaunch = Launch & WindowConfiguration & { fm?: FormManager };

interface RenderedView {
  renderer: ReachedView;
  elem: HTMLElement | JQuery;
}

function openContent(launch: WindowLaunch): void {
  // Comes before the new window is created, so that closing cannot hit the new one.
  if (launch.closePrevModal) modalManager.closeModalWindow();
  VLCR.createInstance({ COMP_TYPE: 'MODAL_WINDOW' }, launch);
}

function openForm(launch: WindowLaunch): void {
  const show = (manager: FormManager) =>
    openContent({ ...launch, modalContent: manager.getFormView() });
  // A caller that already has the form manager skips the loading by id.
  if (launch.fm) show(launch.fm);
  else withForm(launch.formId as string, ['FORM_FRAMEWORK', 'FORM_CONTAINER_FRAMEWORK'], show);
}

function displayFormInAWindow(formId?: string, containerId?: string, launch: Launch = {}): void {
  LOGGER.info('Form WINDOW');
  if (launch.closePrevModal) modalManager.closeModalWindow();
  // Both ids are needed. With one missing, nothing opens, though the previous window has been
  // closed if the launch asked for it.
  if (formId && containerId) openInContainer(formId, containerId, launch);
}

function displayAppInAWindow(widgetId?: string, additionalConfig?: WindowLaunch): void {
  showLookupWin({ widgetId, enableEvents: true, additionalConfig });
}

/** Carries out the launch, once its widget is there. */
function scrollWidget(this: Launch, { renderer, elem }: RenderedView): void {
  const { widgetId = '', formId, containerId, renderType, launchType, serviceData } = this;
  // Other widgets announce themselves too. The launch keeps waiting until its own one does.
  if (!isReached(this, renderer.widgetId)) return;
  endWaitingLaunch();
  scrollToWidget(widgetId);
  if (containerId && formId && renderType === 'APP') {
    // Writes appWidget into the launch itself, not into a copy, so whoever holds the launch sees
    // it.
    openInContainer(formId, containerId, Object.assign(this, { appWidget: widgetId }));
  }
  if (launchType !== 'SERVICE' || !serviceData) return;
  // Few launches repeat an event, so the code for that is loaded only for those.
  void whenLoaded('The event of a launch', import('./replayEvent'), ({ replayEvent }) =>
    replayEvent(serviceData, renderer, $(elem)),
  );
}

/** The address does not name the wanted layout. The workspace finds it by itself. */
function openWorkspace(launch: Launch): void {
  // Asked first, because the next line ends the waiting launch that this one may repeat.
  const isRepeated = isUnderWay(launch);
  endWaitingLaunch();
  announceLaunch(launch);
  followLaunch(launch, scrollWidget);
  const { workspaceId, widgetId = '' } = launch;
  if (HashManager.setHash({ WORKSPACE_ID: workspaceId })) return;
  // The workspace is on the screen already, so its widget only announces itself if the user had
  // closed it.
  launch.currWSId = workspaceId;
  // The launch is left waiting here, so scrollWidget can still run when the reopened widget
  // announces itself.
  if (isDocked(widgetId)) {
    workspaceMetadata.getAppDock()?.reopen?.(widgetId);
    return;
  }
  const view = widgets.getWidget(widgetId)?.widgetObject.widgetObject as View | undefined;
  // After a double tap the widget is still on its way.
  if (!view && isRepeated) return;
  if (view) announceToLaunch(widgetId, view);
  // Reached with a view that was just announced, or with a first launch whose widget has no view.
  // Neither has anything left to wait for.
  endWaitingLaunch();
}

/**
 * The Record type makes the compiler demand an opener for each LaunchTarget.
 */
const openers: Record<LaunchTarget, (launch: WindowLaunch) => void> = {
  content: openContent,
  dialog: (launch) =>
    new vq.Dialog(launch as DialogConfig & Launch).show(launch.callback as () => void),
  formContainer: (launch) => displayFormInAWindow(launch.formId, launch.containerId, launch),
  form: openForm,
  widget: (launch) => displayAppInAWindow(launch.widgetId, launch),
  workspace: openWorkspace,
};

/** Opens whatever the caller names. A text is the id of a workspace. Errors are only logged. */
function launchService(given: object | string): void {
  const wanted = isString(given) ? { workspaceId: given } : given;
  // A shallow copy, so the defaults set below don't change the caller's object.
  const launch: WindowLaunch = { ...wanted };
  launch.renderType ||= 'WINDOW';
  if (!isFunction(launch.callback)) launch.callback = () => {};
  try {
    const target = launchTarget(launch);
    // openWorkspace announces its launch by itself, after it has checked for a repeated one.
    // Announcing here would come before that check.
    if (target !== 'workspace') announceLaunch(launch);
    if (target) openers[target](launch);
  } catch (error) {
    LOGGER.error('The launch has failed. Check its configuration.', error);
  }
}

Object.assign(launchState, {
  launchService,
  scrollWidget,
  displayAppInAWindow,
  displayFormInAWindow,
  appClickHandler: (app: AppRecord) => launchApp(app, launchService),
});
vq.launch = launchService;
