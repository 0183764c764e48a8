import type { Listener } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { isEmpty, isString } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { $ } from '#kit/document/jquery';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LaunchData } from '#workspace/contract/containers';
import type { WidgetAppConfig } from '#workspace/contract/widgetApp';
import type { WindowContent } from '#workspace/contract/window';
import { viewTitle } from '../views/shared/viewParts';
import type { WebView } from '../views/shared/webView';
import { startApp } from '../widgets/startApp';
import { closePopup, createLayer, openPopup } from './popup';

/** What to open. A widget in a pop-up gets all these members. */
interface AppLaunch extends Partial<WidgetAppConfig> {
  /** One of "popup", "layoutSwitch" and "workspaceSwitch". */
  appLaunchMode?: string | null;
  widgetId?: string;
  layoutId?: string;
  workspaceId?: string;
  callback?: Listener;
  [member: string]: unknown;
}

interface Message {
  /** A text is markup from outside, and gets cleaned. An element is shown as it is. */
  message?: WindowContent;
  mainClass?: string;
}

declare global {
  interface VqRoot {
    appLauncher?: typeof appLauncher;
  }
}

const widgetWidth = 'min(100%, 960px)';

function openWidget(launch: AppLaunch): void {
  const { widgetId } = launch;
  if (isEmpty(widgetId)) return;
  const { callback } = launch;
  const content = createLayer(`${widgetId}_POP-UP widget-popup`);
  const popup = openPopup({
    content: createLayer('', content),
    width: widgetWidth,
    closesWithPage: true,
  });
  startApp({
    ...Object.assign(launch, { elem: content, WIDGET_ID: String(widgetId) }),
    callback(view: WebView) {
      // The frame decodes character references.
      popup.setTitle(htmlEncode(viewTitle(view)));
      callback?.call(this, view);
    },
  });
}

function openWorkspace(workspaceId = '', params: LaunchData): void {
  if (vq.HashManager) {
    params.WORKSPACE_ID = workspaceId;
    vq.HashManager.setHash(params);
  } else workspaceMetadata.getWorkspaceManager()?.switchWorkspace?.(workspaceId, params);
}

/** Business code opens widgets, layouts and workspaces through this object. */
export const appLauncher = {
  launchApp(launch: AppLaunch, given?: LaunchData | null): void {
    const { appLaunchMode, layoutId = '', workspaceId } = launch;
    const params = given ?? {};
    if (appLaunchMode === undefined || appLaunchMode === null) {
      LOGGER.error('No launch mode was provide, exiting the launch');
      return;
    }
    if (appLaunchMode === 'popup') openWidget(launch);
    else if (appLaunchMode === 'layoutSwitch') {
      workspaceMetadata.getLayoutManager()?.switchLayout?.(layoutId, params);
    } else if (appLaunchMode === 'workspaceSwitch') openWorkspace(workspaceId, params);
  },

  show({ message = '', mainClass = '' }: Message): void {
    const content = createLayer(`_POP-UP ${mainClass}_Parent`);
    if (isString(message)) content.innerHTML = cleanMarkup(message) || '<div></div>';
    else $(content).append(message as JQuery);
    openPopup({ content: createLayer('', content), mainClass });
  },

  close: closePopup,
};

/** Screens of all bindings launch by this: a workspace, one of its layouts, or a widget in a pop-up. */
function launch(wanted: object): void {
  // A widget's metadata may name the launch, and the pop-up writes into what it gets.
  const given: AppLaunch = { ...wanted };
  const { workspaceId, layoutId } = given;
  if (workspaceId) given.appLaunchMode = 'workspaceSwitch';
  else given.appLaunchMode = layoutId ? 'layoutSwitch' : 'popup';
  appLauncher.launchApp(given, workspaceId && layoutId ? { LAYOUT_ID: layoutId } : {});
}

vq.appLauncher = appLauncher;
vq.launch = launch;
