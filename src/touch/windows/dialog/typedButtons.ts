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
}

const buttonsOfType: Record<string, (dialog: TypedDialog) => DialogButton[]> = {
  // The server's screens rely on what each of these runs.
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

/** Returns the buttons in their order. Where the type says nothing of them, the style does. */
export function typedButtons(dialog: TypedDialog): DialogButton[] {
  const ofType = buttonsOfType[dialog.dialogType ?? ''];
  if (ofType) return ofType(dialog);
  return dialog.dialogStyle ? dialogButtons(dialog) : [choiceButton(dialog, 'Yes', 'okHandler')];
}
