import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { MultiView } from './multiView';

/** Lets the rules that all bindings share raise the events of a widget. */
export const widgetOwner = (multiView?: MultiView): WidgetOwner => ({
  raiseEvent: (event, ...given) => [multiView?.raiseEvent(event, given)],
});
