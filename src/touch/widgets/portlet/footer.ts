import { isSecondTap } from '#core/events/secondTap';
import { stringToBoolean } from '#core/values/flags';
import { bottomBar, pressButton } from '#kit/widgets/frame/bottomBar';
import type { BottomButton } from '#workspace/widgets/viewRecords';
import type { Portlet } from './portlet';

function createButton(button: BottomButton, frame: Portlet): HTMLElement {
  const element = document.createElement('button');
  element.type = 'button';
  element.id = button.FLD_BBAR_BTN_ID ?? '';
  element.textContent = button.FLD_BTN_DISPLAY_NM ?? '';
  if (stringToBoolean(button.FLD_IS_SYS_BUTTON)) {
    element.addEventListener('click', (tap) => {
      const view = frame.mvConf?.viewObj;
      const settings = { id: element.id, isSystemButton: true, source: element };
      if (view && !isSecondTap(tap)) pressButton(settings, view, { raiseEvent: () => [] });
    });
  } else frame.handleBBarButton(element, { id: frame.windowid });
  return element;
}

function createGroup(className: string, buttons: BottomButton[], frame: Portlet): HTMLElement {
  const group = document.createElement('div');
  group.append(
    ...buttons.map((button) => {
      const element = createButton(button, frame);
      element.className = className;
      return element;
    }),
  );
  return group;
}

/** Makes the bar of buttons below a widget's view, if it has any. */
export function createFooter(frame: Portlet): HTMLElement | undefined {
  const { LEFT_BBAR_BUTTONS, RIGHT_BBAR_BUTTONS } = bottomBar(frame.fullMD);
  if (LEFT_BBAR_BUTTONS.length + RIGHT_BBAR_BUTTONS.length === 0) return undefined;
  const footer = document.createElement('div');
  footer.dataset.role = 'footer';
  footer.append(
    createGroup('btn btn-primary', LEFT_BBAR_BUTTONS, frame),
    createGroup('btn btn-default', RIGHT_BBAR_BUTTONS, frame),
  );
  return footer;
}
