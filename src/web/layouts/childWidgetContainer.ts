/*
 * Puts a single widget into an element that the caller hands over. Initialization passes that
 * element, if there is one, to endWith, and then starts the widget with this container as its
 * layout scope. The registry offers the class under the container type CHILDWIDGET.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { id } from '#core/values/ids';
import { endWith } from '#kit/document/elements/endWith';
import type { ChildWidgetConfig } from '../shell/containerTypes';
import type { WebWidgetApp } from '../widgets/app/widgetApp';
import { startApp } from '../widgets/startApp';

/** Builds one widget into an element that its creator provides. */
export class ChildWidgetContainer extends Component {
  declare elem: ChildWidgetConfig['elem'];
  declare WIDGET_ID: string;
  declare uData: ChildWidgetConfig['uData'];
  declare appArr: (WebWidgetApp | undefined)[];

  override initialize(): void {
    const [host] = this.elem;
    if (host) endWith(this, host);
    // The array has to exist before initializeApps pushes the started widget into it, so these two
    // lines can't change places.
    this.appArr = [];
    this.initializeApps();
  }

  initializeApps(): void {
    const { elem, WIDGET_ID, uData } = this;
    this.appArr.push(startApp({ elemId: id(), elem, layoutScope: this, uData, WIDGET_ID }));
  }
}

VLCR.registerCmp({ CONTAINER_TYPE: 'CHILDWIDGET' }, ChildWidgetContainer);
publish('vq.lib.childWidContainer', ChildWidgetContainer);
