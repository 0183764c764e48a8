import { plainText } from '#core/dialogs/plainText';
import type { Listener } from '#core/events/observable';
import { VWSBHF } from '#core/registries/handlerRegistries';
import { VWEC } from '#core/registries/widgetEvents';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { isFunction } from '#core/values/kinds';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { WidgetOwner } from '../widgetRequest';

/** What the template of the bottom bar reads. */
export function bottomBar(md: WidgetMetadata): object {
  const { POSITIVE_BUTTONS = [], NEGATIVE_BUTTONS = [] } = md.getBBarButtons();
  const bundleKey = md.getViewMD()?.FLD_BUNDLE_KEY;
  const withText = (button: Record<string, unknown>) => {
    const key = String(button.FLD_BTN_DISPLAY_NM ?? '');
    const FLD_BTN_DISPLAY_NM = plainText(VRB.getBundleValue(bundleKey, key)) || key;
    return { ...button, FLD_BTN_DISPLAY_NM };
  };
  return {
    LEFT_BBAR_BUTTONS: POSITIVE_BUTTONS.map(withText),
    RIGHT_BBAR_BUTTONS: NEGATIVE_BUTTONS.map(withText),
    TOOLTIP_PIN: frameworkText('TOOL_TIPS_PIN', 'More'),
  };
}

/** Lists keep their selection in one of two ways, and other views have none. */
interface SelectableView {
  listData?: { selectedData?: unknown; modifiedData?: unknown };
  getSelectedData?(): unknown;
  getModifiedData?(): unknown;
}

function selectionIn(view: SelectableView): [selected: unknown, modified: unknown] {
  if (view.listData) return [view.listData.selectedData, view.listData.modifiedData];
  return [view.getSelectedData?.(), view.getModifiedData?.()];
}

interface PressedButton {
  id: string;
  /** Served by the app itself, not by the widget's business code. */
  isSystemButton: boolean;
  /** What the system's handler gets as `this`. */
  source: unknown;
}

export function pressButton(
  { id, isSystemButton, source }: PressedButton,
  view: SelectableView,
  owner: WidgetOwner,
): void {
  if (isSystemButton) {
    const handler = VWSBHF.getHandler(id);
    if (isFunction(handler)) (handler as Listener).call(source, view, ...selectionIn(view));
    return;
  }
  const selection = view.listData || view.getSelectedData ? selectionIn(view) : [{}, {}];
  owner.raiseEvent(VWEC.BBAR_BUTTON_CLICK, id, ...selection);
}
