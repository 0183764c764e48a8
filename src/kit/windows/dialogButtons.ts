import { plainText } from '#core/dialogs/plainText';
import type { Listener } from '#core/events/observable';
import { bundleText } from '#core/texts/bundleText';
import { frameworkText } from '#core/texts/frameworkText';
import type { BarButton, WindowButton } from '#workspace/contract/dialog';

export interface ButtonSettings {
  dialogStyle?: string;
  bbar?: BarButton[];
  buttons?: WindowButton[];
  /** The bundle with the labels of `bbar`. */
  bundleKey?: string;
  hideDefaultButton?: boolean;
  /** The handlers get this as `this`, instead of the dialog. */
  scope?: unknown;
  okHandler?: Listener;
  cancelHandler?: Listener;
  yesHandler?: Listener;
  noHandler?: Listener;
}

interface Dialog extends ButtonSettings {
  close(): void;
}

interface FormWindow extends Dialog {
  /** Runs a step that closes the window. If that is the user's own, it asks before they lose what they have entered. */
  leaveBy(step: () => void, isOwnStep: boolean): void;
}

export interface DialogButton {
  /** Scripts find the button on the page by this id. */
  itemId: string;
  cssClass?: string;
  label: string;
  tip?: string;
  /** Scripts press buttons, too. Only a press of the user's own passes true. */
  press(isOwnStep?: boolean): void;
}

const choices = {
  Ok: { text: 'OK', handler: 'okHandler' },
  Cancel: { text: 'Cancel', handler: 'cancelHandler' },
  Yes: { text: 'Yes', handler: 'yesHandler' },
  No: { text: 'No', handler: 'noHandler' },
} as const;

export type Choice = keyof typeof choices;

type ChoiceHandler = (typeof choices)[Choice]['handler'];

/** The confirming button comes last. */
const choicesOfStyle: Record<string, Choice[]> = {
  OK: ['Ok'],
  OK_CANCEL: ['Cancel', 'Ok'],
  YES_NO: ['No', 'Yes'],
};

/** A handler closes the dialog itself. Without one, the button closes it. */
function press(dialog: Dialog, handler?: Listener, given: unknown = dialog): void {
  if (handler) handler.call(dialog.scope ?? dialog, given);
  else dialog.close();
}

/** Some dialogs run the handler of another choice, or pass something else than themselves to it. */
export function choiceButton(
  dialog: Dialog,
  choice: Choice,
  handler: ChoiceHandler = choices[choice].handler,
  given?: unknown,
): DialogButton {
  const { text } = choices[choice];
  const itemId = `dialogBtn${choice}`;
  return {
    itemId,
    cssClass: itemId,
    label: frameworkText(`LBL_${choice.toUpperCase()}`, text),
    press: () => press(dialog, dialog[handler], given),
  };
}

const barButtons = (dialog: Dialog): DialogButton[] =>
  (dialog.bbar ?? []).flatMap(({ text, title, handler }) => {
    if (!text) return [];
    const label = bundleText(dialog.bundleKey, text) || text;
    const itemId = `dialogWindow${text}`;
    return [{ itemId, label, tip: title, press: () => press(dialog, handler) }];
  });

/** The caller's own buttons replace those of the style. */
export function dialogButtons(dialog: Dialog): DialogButton[] {
  if (dialog.bbar?.length) return barButtons(dialog);
  const style = dialog.dialogStyle || (dialog.cancelHandler ? 'OK_CANCEL' : 'OK');
  return (choicesOfStyle[style] ?? ['Ok' as const]).map((choice) => choiceButton(dialog, choice));
}

const listedButtons = (dialog: Dialog, buttons: WindowButton[]): DialogButton[] =>
  buttons
    .filter((button) => button !== '->')
    .map(({ text, cls, handler }) => ({
      itemId: `dialogWindow${text}`,
      cssClass: cls,
      label: plainText(text),
      press: () => press(dialog, handler),
    }));

/** Cancel does what the close button does, and may ask first. */
function windowChoice(window: FormWindow, choice: Choice): DialogButton {
  const button = choiceButton(window, choice);
  if (choice !== 'Cancel') return button;
  return { ...button, press: (isOwnStep = false) => window.leaveBy(button.press, isOwnStep) };
}

/** A window holds a form, so it has a Cancel button besides the caller's own buttons, unless its style names others. */
export function windowButtons(window: FormWindow): DialogButton[] {
  if (window.buttons) return listedButtons(window, window.buttons);
  const usual = choicesOfStyle[window.dialogStyle ?? ''] ?? ['Cancel' as const];
  const own = window.hideDefaultButton ? [] : usual.map((one) => windowChoice(window, one));
  return [...own, ...barButtons(window)];
}
