/*
 * Shows a loaded widget in a closable popup. The popup is made anew in attach, so there is no
 * container that could have gone meanwhile, and the base class always goes on to start the widget.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { createClosablePopup, openClosablePopup } from '../../windows/closable/closablePopup';
import { SingleWidget } from './singleWidget';

/** Shows a widget in a window above the screen. */
export class WidgetInWindow extends SingleWidget {
  protected override attach(frame: Element[]): boolean {
    const scroller = createClosablePopup({
      id: 'widget_container_panel',
      className: 'widget-popup',
      wrapperId: 'widget_container_wrapper',
      scrollerId: 'widget_container_scroller',
    });
    // The frame is in place before the popup opens, and the widget starts after that.
    scroller.append(...frame);
    openClosablePopup(scroller);
    return true;
  }
}

VLCR.registerCmp({ COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: 'WINDOW' }, WidgetInWindow);
publish('vq.lib.dynamicWidgetWindowRenderer', WidgetInWindow);
