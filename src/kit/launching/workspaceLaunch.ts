import { type BusCallback, MessageBus } from '#core/bus/messageBus';
import { isValidLayout } from '#core/layouts/validLayout';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { running } from '#metadata/holders/workspaces/running';
import type { LayoutContainerConfig } from '#workspace/contract/containers';
import { launchState } from '../layouts/launchState';
import type { Launch } from './launch';

declare global {
  interface VqAppContainerUtil {
    /** The workspace from which a launch has started. */
    prevWSId?: string | null;
    launchLayoutAfterWSLoaded?(this: Launch): void;
    launchWidgetAfterLytLoaded?(this: Launch, layout: object): void;
  }
}

const topics = ['WORKSPACE_CHANGE', 'LAYOUT_CHANGE', 'WIDGET_RENDERED'] as const;

type Topic = (typeof topics)[number];

const namespace = 'vq.launch';

/** The launch whose workspace or widget has not opened yet. */
let waiting: Launch | undefined;

const listen = (launch: Launch, topic: Topic, react: BusCallback) =>
  MessageBus.subscribe(topic, namespace, launch, react);

const stopListening = (launch: Launch, topic: Topic) =>
  MessageBus.unsubscribe(topic, namespace, launch);

const ownWorkspaceId = ({ workspaceId = '' }: Launch) => workspaceId.split('&')[0];

const isAtHome = (launch: Launch) => running.getCurrentWorkspaceId() === ownWorkspaceId(launch);

/** Returns whether the launch that waits leads to the same place. */
export const isUnderWay = ({ workspaceId, layoutId, widgetId }: Launch): boolean =>
  waiting?.workspaceId === workspaceId &&
  waiting?.layoutId === layoutId &&
  waiting?.widgetId === widgetId;

export function endWaitingLaunch(): void {
  for (const topic of waiting ? topics : []) stopListening(waiting as Launch, topic);
  waiting = undefined;
}

/**
 * Announces the launch to the screens. A window must not replace a launch that is still under way.
 */
export function announceLaunch(launch: Launch): void {
  if (waiting) return;
  launchState.newWSId = ownWorkspaceId(launch);
  launchState.widgetId = launch.widgetId;
  launchState.prevWSId = workspaceMetadata.getCurrentWorkspaceId();
}

function leaveWithUser(this: Launch): void {
  if (!isAtHome(this)) endWaitingLaunch();
}

/** The workspace is about to build its layouts, which then look for the wanted one. */
function launchLayoutAfterWSLoaded(this: Launch): void {
  // The workspace that was asked for before may arrive only now, and is replaced at once.
  if (vq.HashManager?.isOpening?.()) return;
  stopListening(this, 'WORKSPACE_CHANGE');
  if (!isAtHome(this)) {
    endWaitingLaunch();
    return;
  }
  const { prevWSId, newWSId: currWSId } = launchState;
  LOGGER.info('WORKSPACE_CHANGE', Object.assign(this, { prevWSId, currWSId }));
  const { layoutId = '', widgetId } = this;
  // If the user has closed the widget there, the layout would leave it in the dock.
  if (widgetId) workspaceMetadata.getAppDock()?.removeApp?.(widgetId);
  launchState.newLayoutId = isValidLayout(layoutId)
    ? layoutId
    : workspaceMetadata.getCurrentWorkspaceLayout();
  if (!layoutId) {
    endWaitingLaunch();
    return;
  }
  listen(this, 'LAYOUT_CHANGE', launchWidgetAfterLytLoaded);
  // The user may go to another workspace before the widget is there.
  listen(this, 'WORKSPACE_CHANGE', leaveWithUser);
}

function launchWidgetAfterLytLoaded(this: Launch, { WORKSPACE_ID }: LayoutContainerConfig): void {
  stopListening(this, 'LAYOUT_CHANGE');
  LOGGER.info('LAYOUT_CHANGE', WORKSPACE_ID);
  if (!this.widgetId) endWaitingLaunch();
}

/**
 * Other widgets are drawn in the meantime, and the workspace that the user leaves may hold the
 * wanted one too.
 */
export const isReached = (launch: Launch, widgetId?: string): boolean =>
  Boolean(launch.currWSId) && launch.widgetId === widgetId;

/** Follows a launch through the workspace that is about to open, until its widget is there. */
export function followLaunch(launch: Launch, reachWidget: BusCallback): void {
  waiting = launch;
  listen(launch, 'WORKSPACE_CHANGE', launchLayoutAfterWSLoaded);
  if (launch.layoutId && launch.widgetId) listen(launch, 'WIDGET_RENDERED', reachWidget);
}

Object.assign(launchState, { launchLayoutAfterWSLoaded, launchWidgetAfterLytLoaded });
