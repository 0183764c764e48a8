import { frameworkText } from '#core/texts/frameworkText';
import { isRightToLeft } from '#kit/layouts/direction';
import type { Component } from '../../toolkit/base/component';
import type { Container } from '../../toolkit/base/container';
import { animate } from '../../toolkit/effects/animate';
import type { Panel } from '../../toolkit/panel/panel';
import type { ViewSlot } from '../../widgets/header/headerTypes';
import { leaveSubstitutes } from '../../widgets/header/leaveSubstitutes';
import type { MultiView } from '../../widgets/multiView/multiViewTypes';
import { isMarked } from '../../widgets/multiView/recordApps';
import type { WidgetPanel } from '../../widgets/widget';
import { findInWorkspace } from '../../workspaces/findInWorkspace';
import { layoutIdOf, panelIdOf } from '../../workspaces/layouts';
import { widgetContainerOf } from '../../workspaces/widgetContainerOf';
import { defaultViewOf, type MenuRecord } from './recordViews';

/** The header of a widget, which leads to the widget itself. */
interface WidgetHeader extends Component {
  mvConf?: MultiView;
}

/** A widget that can show the apps of another one's records. */
interface AppWidget extends Container {
  shuffleItems?(this: object): void;
  getCurrentViewObj?(): ViewSlot | undefined;
}

const hidingTime = 0.1;

function hideSoftly(component: Component | undefined, then: () => void): void {
  if (!component?.element?.isConnected) {
    then();
    return;
  }
  const callback = () => {
    component.hide();
    then();
  };
  animate(component.element, 'fadeOut', { duration: hidingTime, easing: 'easeOut', callback });
}

const findIn = (container: Container | undefined, itemId: string): Component | undefined =>
  container?.find('itemId', itemId)[0];

/**
 * Shows the apps of a record in another widget of the same layout. If the user has filled a form there, they are asked
 * first.
 */
export function fillRecordApps(widget: WidgetPanel, record: MenuRecord, appId: string): void {
  const { itemId } = widget;
  const layoutId = layoutIdOf(widget);
  const layout = findInWorkspace(panelIdOf(layoutId)) as Container | undefined;
  const header = findIn(widget, `${itemId}_WIDGET_HEADER`);
  const directory = widgetContainerOf(layoutId)?.appMVRegistry;
  const appWidget = directory?.getWidget(appId) as AppWidget | undefined;
  if (appId === itemId || !findIn(layout, appId) || !header || !appWidget?.shuffleItems) return;

  const frames = [widget.findOwner('portlet'), widget.owner] as (Panel | undefined)[];
  const title = frames.find((frame) => frame?.title)?.title ?? '';
  const scope = (widget.mvh as WidgetHeader | undefined)?.mvConf;
  const source = { scope, record, appId, title };
  const view = findIn(appWidget, defaultViewOf(appWidget)) as Container | undefined;
  leaveSubstitutes(appWidget.getCurrentViewObj?.(), () => {
    // The widget removes the mask when it has the new apps.
    if (isRightToLeft())
      layout?.mask(frameworkText('LODING_CONTEXT_APPS', 'Loading'), 'app-container-lmask');
    const wasMarked = isMarked(scope, record);
    hideSoftly(view?.items[0], () => {
      // Meanwhile, the user may have selected another record.
      if (!wasMarked || isMarked(scope, record)) appWidget.shuffleItems?.call(source);
      else {
        layout?.unmask();
        view?.items[0]?.show();
      }
    });
  });
}
