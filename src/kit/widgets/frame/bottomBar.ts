/*
 * Prepares the buttons at the bottom of a widget for the template and passes a press on. The
 * metadata supplies the buttons and the bundle for their texts. A press goes either to a handler
 * registered for the button's id or, as an event, to the widget's owner.
 */
import type { Listener } from '#core/events/observable';
import { VWSBHF } from '#core/registries/handlerRegistries';
import { VWEC } from '#core/registries/widgetEvents';
import { frameworkText } from '#core/texts/frameworkText';
import { nameInBundle } from '#core/texts/nameInBundle';
import { isFunction } from '#core/values/kinds';
import type { View } from '#workspace/contract/view';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { BottomButton } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';

export const buttonText = ({ FLD_BTN_DISPLAY_NM }: BottomButton, bundleKey?: string): string =>
  nameInBundle(bundleKey, FLD_BTN_DISPLAY_NM);

/** Returns what the template of the bottom bar reads. */
export function bottomBar(md: WidgetMetadata) {
  const { POSITIVE_BUTTONS = [], NEGATIVE_BUTTONS = [] } = md.getBBarButtons();
  const bundleKey = md.getViewMD()?.FLD_BUNDLE_KEY;
  // Spreads each button into a new object, so the translated text does not overwrite the key in
  // the metadata.
  const withText = (button: BottomButton) => ({
    ...button,
    FLD_BTN_DISPLAY_NM: buttonText(button, bundleKey),
  });
  return {
    LEFT_BBAR_BUTTONS: POSITIVE_BUTTONS.map(withText),
    RIGHT_BBAR_BUTTONS: NEGATIVE_BUTTONS.map(withText),
    TOOLTIP_PIN: frameworkText('TOOL_TIPS_PIN', 'More'),
  };
}

interface PressedButton {
  id: string;
  /** The app itself serves such a button, not the widget's business code. */
  isSystemButton: boolean;
  /** The system's handler gets it as `this`. */
  source: unknown;
}

export function pressButton(
  { id, isSystemButton, source }: PressedButton,
  view: Pick<View, 'getSelectedData' | 'getModifiedData'>,
  owner: WidgetOwner,
): void {
  const selection = [view.getSelectedData?.(), view.getModifiedData?.()];
  if (isSystemButton) {
    const handler = VWSBHF.getHandler(id);
    // A system button without a handler does nothing; the press is not raised as an event instead.
    if (isFunction(handler)) (handler as Listener).call(source, view, ...selection);
    return;
  }
  // A view that cannot tell its selection gives two empty objects. One that lacks only
  // `getModifiedData` gives its selection and undefined.
  owner.raiseEvent(VWEC.BBAR_BUTTON_CLICK, id, ...(view.getSelectedData ? selection : [{}, {}]));
}
