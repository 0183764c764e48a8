import { widgets } from '#workspace/widgets/widgets';

/** Loads a list anew, unless the user has left it meanwhile. */
export function refreshList(widgetId: string): void {
  widgets.getWidget(widgetId)?.refresh();
}
