import { controlsIn } from '#kit/document/markup/controls';
import { widgets } from '#workspace/widgets/widgets';
import { switchWidget } from '../../common/lists/switchWidget';

/**
 * Shows the list of the other offering in place of this one. In a workspace of the user's own both may stand side by side.
 * Then this list stays, and the other one loads anew and comes into view.
 */
export function showOtherList(sourceWidgetId: string, targetWidgetId: string): void {
  const [other] = controlsIn(document, `[data-widgetid="${CSS.escape(targetWidgetId)}"]`);
  if (other) {
    widgets.getWidget(targetWidgetId)?.refresh();
    other.scrollIntoView();
  } else switchWidget({ sourceWidgetId, targetWidgetId });
}
