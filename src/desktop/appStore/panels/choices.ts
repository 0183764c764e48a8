import { Button, type ButtonSettings } from '../../toolkit/buttons/button';

export interface Choice {
  /** The value of the button, which also decides its icon. */
  type: string;
  text: string;
  tip?: string;
  pressed: boolean;
}

export interface ChoiceButton extends Button {
  type: string;
  /** The index, which counts from 0. */
  typeIndex: number;
}

interface ChoiceSettings extends Pick<ButtonSettings, 'group' | 'minWidth'> {
  handler(button: ChoiceButton, event: Event): void;
}

/** Makes a button for each choice. Only one is pressed, and a click on it calls the handler again. */
export const createChoices = (choices: Choice[], settings: ChoiceSettings): Button[] =>
  choices.map(
    (choice, typeIndex) =>
      new Button({
        cls: 'vq-store-choice',
        iconCls: choice.type,
        isToggle: true,
        staysPressed: true,
        ...choice,
        typeIndex,
        ...settings,
      } as ButtonSettings),
  );
