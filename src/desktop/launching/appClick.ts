import { ACHR } from '#core/registries/handlerRegistries';
import { isFunction } from '#core/values/kinds';
import type { AppRecord } from '#metadata/holders/appContainers';
import { type DynamicWidgetRequest, showDynamicWidget } from '#workspace/widgets/dynamicWidget';
import { leaveSubstitutes } from '../widgets/header/leaveSubstitutes';
import { contextAppOf } from './contextAppOf';
import { currentLaunch } from './currentLaunch';
import type { AppTarget } from './launchConfiguration';
import { launchService } from './launchService';
import { isViewKnown } from './validity';
import { displayAppInAWindow } from './windows';

/** The component that the user has clicked, which has the record of the app or leads to it. */
export interface AppSource {
  md?: AppRecord;
  scope?: { metadata?: AppRecord };
}

/** A function that business code may register for an app. Its purpose depends on the kind of app. */
type AppHandler = ((target?: AppTarget) => unknown) | undefined;

/** Shows a widget in place of another one's view, which may still be loading. */
function showInline(target: AppTarget, layoutId?: string): void {
  const launch = currentLaunch();
  const owner = contextAppOf(layoutId, target.appWidget);
  const isReady = () => !owner || isViewKnown(owner);
  launch.waitFor(isReady, () => {
    launch.destroy();
    const appWidget = owner ?? target.appWidget;
    const request = { ...target, appWidget, renderTo: 'INLINE' } as DynamicWidgetRequest;
    leaveSubstitutes(owner?.getCurrentViewObj?.(), () => showDynamicWidget(request));
  });
}

const launches: Record<string, (app: AppRecord, handler: AppHandler) => void> = {
  'FORM INLINE': ({ WORKSPACE_ID, LAYOUT_ID, WIDGET_ID, SERVICE_ID }, handler) =>
    launchService(WORKSPACE_ID, LAYOUT_ID, WIDGET_ID, SERVICE_ID, { recordSelect: handler?.() }),
  'FORM WINDOW': ({ WORKSPACE_ID, LAYOUT_ID }, customLauncher) =>
    launchService(WORKSPACE_ID, LAYOUT_ID, undefined, undefined, { customLauncher }),
  'WIDGET INLINE': ({ WORKSPACE_ID, LAYOUT_ID, WIDGET_ID }, handler) =>
    launchService(WORKSPACE_ID, LAYOUT_ID, WIDGET_ID, undefined, {
      appWidget: (handler?.() as AppTarget | undefined)?.appWidget,
      widgetId: WIDGET_ID,
      customLauncher: (target) => showInline(target, LAYOUT_ID),
    }),
  'WIDGET WINDOW': ({ WIDGET_ID }) => displayAppInAWindow(WIDGET_ID),
};

const launchUsually: (typeof launches)[string] = (
  { WORKSPACE_ID, LAYOUT_ID, WIDGET_ID },
  handler,
) => launchService(WORKSPACE_ID, LAYOUT_ID, WIDGET_ID, undefined, { recordSelect: handler?.() });

/** Launches the app whose icon or menu entry the user has clicked. */
export function appClickHandler(this: AppSource | undefined, given?: AppRecord): void {
  const app = this?.md ?? this?.scope?.metadata ?? given;
  if (!app) return;
  const { APP_ID, APP_TYPE, RENDERER_TYPE } = app;
  const handler = ACHR.getHandler(APP_ID);
  const launch = launches[`${APP_TYPE} ${RENDERER_TYPE}`] ?? launchUsually;
  launch(app, isFunction(handler) ? (handler as AppHandler) : undefined);
}
