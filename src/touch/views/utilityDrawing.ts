import { FactoryWidget } from '#kit/widgetFactory/widgetFactory';
import type { ListViewOptions } from '../lists/listViews';
import type { MultiView } from '../widgets/multiView/multiView';

/** The base class of what the list utility builds: the drawing of a view, which tells the widget what happens. */
export abstract class UtilityDrawing extends FactoryWidget<ListViewOptions> {
  /** Stands for the widget as a whole. */
  get multiView(): MultiView | undefined {
    return this.options.utilityScope.appEventRegistry.getMVObj() as MultiView | undefined;
  }

  raise(event: string, ...given: unknown[]): unknown {
    return this.multiView?.raiseEvent(event, given);
  }
}
