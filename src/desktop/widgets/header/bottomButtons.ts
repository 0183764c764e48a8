import { isSecondTap } from '#core/events/secondTap';
import { buttonText } from '#kit/widgets/frame/bottomBar';
import type { BottomButton } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import type { Item } from '../../toolkit/base/container';
import type { BottomBarButton } from '../owner';

const goAhead = 'portal_pos_btn';
const backOut = 'portal_neg_btn';

type Press = (button: BottomBarButton) => void;

/** Returns the buttons that go on, followed by those that cancel. */
export function bottomButtons(view: WidgetRecord, press: Press): BottomBarButton[] {
  const { POSITIVE_BUTTONS = [], NEGATIVE_BUTTONS = [] } = new WidgetMetadata(
    view,
  ).getBBarButtons();
  const settingsOf = (cls: string) => (button: BottomButton) => {
    const settings: BottomBarButton = {
      buttonId: button.FLD_BBAR_BTN_ID ?? '',
      isSystemButton: button.FLD_IS_SYS_BUTTON,
      text: buttonText(button, view.VIEW_MD?.FLD_BUNDLE_KEY),
      cls,
      handler(_button, event) {
        // Ignores the second click of a double one, which would send the records again.
        if (!isSecondTap(event as MouseEvent)) press(settings);
      },
    };
    return settings;
  };
  return [
    ...POSITIVE_BUTTONS.map(settingsOf(goAhead)),
    ...NEGATIVE_BUTTONS.map(settingsOf(backOut)),
  ];
}

/** Puts a filler between the two kinds, so that they stand at the two ends of the bar. */
export function withFiller(buttons: BottomBarButton[]): Item[] {
  const first = buttons.findIndex(({ cls }) => cls === backOut);
  return first < 0 ? buttons : buttons.toSpliced(first, 0, { xtype: 'filler' } as BottomBarButton);
}
