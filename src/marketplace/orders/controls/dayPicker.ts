import { LOGGER } from '#core/log/logger';
import type { DatePicker } from '#kit/document/calendar/datePicker';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';

export interface DayChoice {
  /** A pattern in single-letter codes. */
  format: string;
  /**
   * Returns the first day that can be picked. With this function, future days can't be picked either. It is called at
   * each opening.
   */
  earliest?(): Date | undefined;
  /** True lets the user also type the date. */
  takesText?: boolean;
  /** Runs after the picked day has been written into the input. */
  onPick?(): void;
}

const offered = new WeakSet<HTMLInputElement>();

async function addCalendar(input: HTMLInputElement, choice: DayChoice): Promise<DatePicker> {
  const [{ addDatePicker }, { calendarOf }] = await Promise.all([
    import('#kit/document/calendar/datePicker'),
    import('#forms/values/dates/calendar'),
  ]);
  const { format, earliest, takesText, onPick } = choice;
  const days = earliest && (() => calendarOf({ minValue: earliest(), maxValue: new Date() }));
  return addDatePicker(input, format, {
    days,
    isOnlyPicked: !takesText,
    onPick() {
      onPick?.();
      // Whoever leaves is only asked about a field that has raised this.
      input.dispatchEvent(new Event('change', { bubbles: true }));
    },
  });
}

/**
 * Opens a calendar at a tap on the input or on its icon, and with the arrow key. Only the first call for an input
 * counts.
 */
export function offerDays(input: HTMLInputElement, choice: DayChoice): void {
  if (offered.has(input)) return;
  offered.add(input);
  if (!choice.takesText) {
    input.inputMode = 'none';
    input.addEventListener('beforeinput', (event) => event.preventDefault());
  }
  let loading: Promise<DatePicker> | undefined;
  async function use(act: (picker: DatePicker) => void): Promise<void> {
    try {
      loading ??= addCalendar(input, choice);
      act(await loading);
    } catch (error) {
      // The next tap tries again.
      loading = undefined;
      LOGGER.error('The calendar could not be loaded.', error);
    }
  }
  const open = () => use((picker) => picker.open());
  input.addEventListener('click', onFirstTap(open));
  input.addEventListener('keydown', ({ key }) => {
    if (key === 'ArrowDown') open();
  });
  const icon = input
    .closest('.input-group, [data-item-type="datePicker"]')
    ?.querySelector<HTMLElement>('[data-item-id="vq-caladdon"]');
  // The input keeps the focus, or else it would close the calendar that the tap is to close.
  icon?.addEventListener('mousedown', (event) => event.preventDefault());
  icon?.addEventListener(
    'click',
    onFirstTap(() => use((picker) => picker.toggle())),
  );
}
