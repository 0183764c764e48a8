/*
 * Places a widget's frame in a given element, or puts it where another widget of the current
 * workspace stands. The base class loads the widget and calls attach, whose result decides whether
 * the widget starts or is destroyed.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { $ } from '#kit/document/jquery';
import { controlsIn } from '#kit/document/markup/controls';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { SingleWidget } from './singleWidget';

/** Shows a widget in an element of the page, or in place of another widget. */
export class WidgetInElement extends SingleWidget {
  declare renderEle: unknown;
  container?: Element | string;
  widgetIdSwitchFrom?: string;

  protected override attach(frame: Element[]): boolean {
    const [target] = $((this.renderEle || this.container || []) as HTMLElement);
    // A target that has left the page gets nothing, and the search for an earlier widget is then
    // skipped too.
    if (target?.isConnected) {
      $(target).empty().append(frame);
      return true;
    }
    const earlier = !target && this.findEarlier();
    if (!earlier) return false;
    // The earlier widget marks the place, so it is removed only after the new frame stands before
    // it.
    earlier.before(...frame);
    $(earlier).remove();
    return true;
  }

  private findEarlier(): Element | undefined {
    const workspace = `${workspaceMetadata.getCurrentWorkspaceId()}_WORKSPACE_CONTAINER`;
    const widgetId = this.widgetIdSwitchFrom ?? '';
    const selector = `[id="${CSS.escape(workspace)}"] [id="${CSS.escape(widgetId)}"]`;
    return controlsIn(document, selector)[0];
  }
}

VLCR.registerCmp({ COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: 'CUSTOM' }, WidgetInElement);
publish('vq.lib.dynamicWidgetAppRenderer', WidgetInElement);
