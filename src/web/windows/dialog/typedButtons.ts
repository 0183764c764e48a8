/*
 * Chooses the buttons of a dialog from its own button bar, its style or its type, in that order,
 * and turns them into buttons of the frame. Without any of these, a single Ok remains.
 */
import {
  type ButtonSettings,
  type Choice,
  choiceButton,
  dialogButtons,
} from '#kit/windows/dialogButtons';
import { type FrameButton, frameButton } from '../frame/frame';

export interface TypedDialog extends ButtonSettings {
  dialogType?: string;
  close(): void;
}

/** These styles decide with every type. With any other style the type decides. */
const choicesOfStyle: Record<string, Choice[]> = {
  OK_CANCEL: ['Ok', 'Cancel'],
  YES_NO: ['Yes', 'No'],
};

const choicesOfType: Record<string, Choice[]> = {
  CONFIRMATION: ['Ok', 'Cancel', 'Yes'],
  WARNING: ['Ok', 'Cancel'],
};

const isAnswer = (choice: Choice) => choice === 'Yes' || choice === 'No';

/**
 * With USERDEFINED, the style YES_NO gives USERDEF_YES and USERDEF_NO, while OK_CANCEL gives
 * CONFIRM_OK and CONFIRM_CANCEL. A type without an entry gets no prefix, so its button is just OK.
 */
const idPrefixes: Record<string, (choice: Choice) => string> = {
  CONFIRMATION: () => 'CONFIRM_',
  USERDEFINED: (choice) => (isAnswer(choice) ? 'USERDEF_' : 'CONFIRM_'),
  WARNING: () => 'WARNING_',
};

/** Returns the buttons in their order. The caller's own replace the usual ones. */
export function typedButtons(dialog: TypedDialog): FrameButton[] {
  // An empty bar counts as none. The caller's buttons get no prefixed id here.
  if (dialog.bbar?.length) return dialogButtons(dialog).map(frameButton);
  const { dialogType = '', dialogStyle = '' } = dialog;
  const choices = choicesOfStyle[dialogStyle] ?? choicesOfType[dialogType] ?? ['Ok' as const];
  return choices.map((choice) => ({
    ...frameButton(choiceButton(dialog, choice, undefined, dialogType)),
    id: `${idPrefixes[dialogType]?.(choice) ?? ''}${choice.toUpperCase()}`,
  }));
}
