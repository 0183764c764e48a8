import type { ContainerButton, FormContainer, FormContainerConfig } from '../../contract/container';
import { isNegative } from './actionButtons';
import { buttonSides } from './buttonSides';

/** The names under which templates and business code read a button. */
export interface DrawnButton extends ContainerButton {
  WINDOW_BTN_ID: string;
  WINDOW_BTN_DISPLAY_NM: string;
  isPositive: boolean;
}

export interface DrawnButtons {
  byId: Record<string, ContainerButton>;
  left: DrawnButton[];
  right: DrawnButton[];
}

/**
 * Returns the buttons of a container in their order. Each has a reference to the container, which
 * its handler may close.
 */
export function drawnButtons(
  container: FormContainer,
  actionBtns?: FormContainerConfig['actionBtns'],
): DrawnButtons {
  const byId: DrawnButtons['byId'] = {};
  const enter = (button: ContainerButton): DrawnButton => {
    byId[button.buttonId] = button;
    return Object.assign(button, {
      formContainerObj: container,
      WINDOW_BTN_ID: button.buttonId,
      WINDOW_BTN_DISPLAY_NM: button.text,
      isPositive: !isNegative(button),
    });
  };
  const { left, right } = buttonSides(actionBtns);
  return { byId, left: left.map(enter), right: right.map(enter) };
}
