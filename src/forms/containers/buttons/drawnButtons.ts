import type { ContainerButton, FormContainer, FormContainerConfig } from '../../contract/container';
import { actionIds } from '../../requestModels/stateActions';
import { isNegative } from './actionButtons';
import { buttonSides } from './buttonSides';

/** The names under which templates and business code read a button. */
export interface DrawnButton extends ContainerButton {
  WINDOW_BTN_ID: string;
  WINDOW_BTN_DISPLAY_NM: string;
  isPositive: boolean;
  /** Only the main button is filled. */
  isMain: boolean;
}

export interface DrawnButtons {
  byId: Record<string, ContainerButton>;
  left: DrawnButton[];
  right: DrawnButton[];
}

export const isWayBack = ({ buttonId }: ContainerButton): boolean => buttonId === actionIds.back;

/** The metadata names the main button first. Only the way back of a request comes before it. */
export const mainButton = (buttons: ContainerButton[]): ContainerButton | undefined =>
  buttons.find((button) => !isNegative(button) && !isWayBack(button));

/**
 * Returns the buttons of a container in their order. Each has a reference to the container, which
 * its handler may close.
 */
export function drawnButtons(
  container: FormContainer,
  actionBtns?: FormContainerConfig['actionBtns'],
): DrawnButtons {
  const byId: DrawnButtons['byId'] = {};
  const main = mainButton(actionBtns?.flat() ?? []);
  const enter = (button: ContainerButton): DrawnButton => {
    byId[button.buttonId] = button;
    return Object.assign(button, {
      formContainerObj: container,
      WINDOW_BTN_ID: button.buttonId,
      WINDOW_BTN_DISPLAY_NM: button.text,
      isPositive: !isNegative(button),
      isMain: button === main,
    });
  };
  const { left, right } = buttonSides(actionBtns);
  return { byId, left: left.map(enter), right: right.map(enter) };
}
