import {
  type ButtonSettings,
  choiceButton,
  type DialogButton,
  dialogButtons,
  windowButtons,
} from '#kit/windows/dialogButtons';

interface TypedDialog extends ButtonSettings {
  dialogType?: string;
  close(): void;
  leaveBy(step: () => void, isOwnStep: boolean): void;
}

const buttonsOfType: Record<string, (dialog: TypedDialog) => DialogButton[]> = {
  // The server's screens rely on the handler that each of these buttons runs.
  CONFIRMATION: (dialog) => [
    choiceButton(dialog, 'Yes', 'okHandler'),
    choiceButton(dialog, 'Cancel'),
    choiceButton(dialog, 'No', 'yesHandler'),
  ],
  WARNING: (dialog) => [choiceButton(dialog, 'Yes', 'okHandler'), choiceButton(dialog, 'Cancel')],
  ERROR: (dialog) => [choiceButton(dialog, 'Ok')],
  MESSAGE: (dialog) => [choiceButton(dialog, 'Ok')],
  WINDOW: windowButtons,
};

/**
 * Returns the buttons of a message that has a style, or its caller's own. The usual ones confirm first, as in the types
 * above.
 */
export function messageButtons(dialog: TypedDialog): DialogButton[] {
  const buttons = dialogButtons(dialog);
  return dialog.bbar?.length ? buttons : buttons.toReversed();
}

/** Returns the buttons in their order. The style decides where the type has no buttons of its own. */
export function typedButtons(dialog: TypedDialog): DialogButton[] {
  const ofType = buttonsOfType[dialog.dialogType ?? ''];
  if (ofType) return ofType(dialog);
  return dialog.dialogStyle ? messageButtons(dialog) : [choiceButton(dialog, 'Yes', 'okHandler')];
}
