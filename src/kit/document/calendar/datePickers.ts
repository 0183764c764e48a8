/*
 * Keeps a table of inputs by id and, apart from it, one active input, for callers that reach it as
 * vq.lib.datePicker. It stores what it is given and opens no calendar itself.
 */
import { publish } from '#core/registries/publish';

interface DateField {
  getFormField(): HTMLElement | JQuery;
}

/** The inputs that have a date picker, by their ids. */
export const datePickers = {
  renderedPickerArray: {} as Record<string, HTMLInputElement>,
  activeDatePicker: undefined as HTMLInputElement | undefined,

  getActiveDatePicker: () => datePickers.activeDatePicker,
  setActiveDatePicker(input?: HTMLInputElement): void {
    datePickers.activeDatePicker = input;
  },
  addToArray(input: HTMLInputElement): void {
    // A later input with the same id replaces the earlier one.
    datePickers.renderedPickerArray[input.id] = input;
  },
  getFromArray: (id: string): HTMLInputElement | undefined => datePickers.renderedPickerArray[id],
  clearArray(): void {
    datePickers.renderedPickerArray = {};
  },
  /** Without the focus, the phone hides its keyboard. */
  callBack(field: DateField): void {
    // An empty jQuery object has no first element, and nothing happens.
    const input = field.getFormField();
    (input instanceof HTMLElement ? input : input[0])?.blur();
  },
};

publish('vq.lib.datePicker', datePickers);
