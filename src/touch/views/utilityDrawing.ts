import { FactoryWidget } from '#kit/widgetFactory/widgetFactory';
import type { ListViewOptions } from '../lists/listViews';
import type { MultiView } from '../widgets/multiView/multiView';

/** The base class of what the list utility builds: a view's drawing, which raises the events of the widget. */
export abstract class UtilityDrawing extends FactoryWidget<ListViewOptions> {
  /** The widget as a whole. */
  get multiView(): MultiView | undefined {
    return this.options.utilityScope.appEventRegistry.getMVObj() as MultiView | undefined;
  }

  raise(event: string, ...given: unknown[]): unknown {
    return this.multiView?.raiseEvent(event, given);
  }
}
