/*
 * Builds the two groups of buttons below a widget's view from the button records in its metadata.
 * A click goes one of two ways: a system button is pressed on the view that the frame holds at
 * that moment, while any other is handed to the frame, which looks up the handler registered for
 * the widget's id.
 */
import { stringToBoolean } from '#core/values/flags';
import { element } from '#kit/document/element';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { bottomBar, pressButton } from '#kit/widgets/frame/bottomBar';
import type { BottomButton } from '#workspace/widgets/viewRecords';
import type { Portlet } from './portlet';

function createButton(record: BottomButton, className: string, frame: Portlet): HTMLElement {
  const { FLD_BBAR_BTN_ID, FLD_BTN_DISPLAY_NM, FLD_IS_SYS_BUTTON } = record;
  const settings = { type: 'button', id: FLD_BBAR_BTN_ID ?? '', class: className };
  const button = element('button', settings, FLD_BTN_DISPLAY_NM ?? '');
  if (stringToBoolean(FLD_IS_SYS_BUTTON)) {
    button.addEventListener(
      'click',
      onFirstTap(() => {
        // Read at the tap, since the frame builds its footer before it has a view, and a refresh
        // replaces the view.
        const view = frame.mvConf?.viewObj;
        const settings = { id: button.id, isSystemButton: true, source: button };
        if (view) pressButton(settings, view, { raiseEvent: () => [] });
      }),
    );
  } else frame.handleBBarButton(button, { id: frame.windowid });
  return button;
}

/**
 * Portlet.handleBBarButton climbs from the button over this div to the footer to find the frame,
 * so the nesting must stay two levels deep.
 */
const createGroup = (className: string, records: BottomButton[], frame: Portlet): HTMLElement =>
  element('div', {}, ...records.map((record) => createButton(record, className, frame)));

/** Makes the bar of buttons below a widget's view, if it has any. */
export function createFooter(frame: Portlet): HTMLElement | undefined {
  const { LEFT_BBAR_BUTTONS, RIGHT_BBAR_BUTTONS } = bottomBar(frame.fullMD);
  if (LEFT_BBAR_BUTTONS.length + RIGHT_BBAR_BUTTONS.length === 0) return undefined;
  return element(
    'div',
    { 'data-role': 'footer' },
    createGroup('btn btn-primary', LEFT_BBAR_BUTTONS, frame),
    createGroup('btn btn-default', RIGHT_BBAR_BUTTONS, frame),
  );
}
