/*
 * Waits until the widget's app container exists and the context app's view is rendered, then runs
 * the shared click handler on the icon with the given id. The current launch does the waiting and
 * is ended on each path, whether or not an icon turns up.
 */
import { launchState } from '#kit/layouts/launchState';
import type { AppRecord } from '#metadata/holders/appContainers';
import type { Component } from '../toolkit/base/component';
import type { Container } from '../toolkit/base/container';
import type { MultiView } from '../widgets/multiView/multiViewTypes';
import { contextAppOf } from './contextAppOf';
import { currentLaunch } from './currentLaunch';

interface AppIcon extends Component {
  md: AppRecord;
}

/** Launches an app of a widget when the context app can show it. */
export function launchIcon(widget: MultiView, appId: string): void {
  const launch = currentLaunch();
  const contextApp = contextAppOf(widget.LAYOUT_ID);
  if (!contextApp) {
    launch.destroy();
    return;
  }
  const findApps = () => widget.find('name', 'app-container-north')[0] as Container | undefined;
  const areThere = () => findApps() && contextApp.getCurrentViewObj?.()?.rendered;
  launch.waitFor(areThere, () => {
    const icon = findApps()?.find('itemId', appId)[0] as AppIcon | undefined;
    // Ended before the handler runs, so a launch that the handler starts isn't the one destroyed
    // here.
    launch.destroy();
    if (icon) launchState.appClickHandler?.call(icon as never, icon.md);
  });
}
