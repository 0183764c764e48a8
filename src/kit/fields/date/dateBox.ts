import { Lifetime, type Owner } from '#core/components/lifetime';
import { finishTyping } from '#core/events/finishTyping';
import { frameworkText } from '#core/texts/frameworkText';
import type { DatePicker, DatePickerOptions } from '../../document/calendar/datePicker';
import { datePickers } from '../../document/calendar/datePickers';
import { loadDatePicker } from '../../document/calendar/loadDatePicker';
import { whenEntered } from '../../document/forms/whenEntered';
import { listen } from '../../document/listen';
import { fieldBinding } from '../binding';

/** The keyboard of an earlier input goes first. */
const openingDelay = 100;

/** Shows the page's loading sign until the work is done, or its owner has ended. */
async function whileLoading<Result>(owner: Owner, work: Promise<Result>): Promise<Result> {
  const wait = new Lifetime();
  const endLoading = fieldBinding().startLoading?.(frameworkText('M_DATEBOX_INIT'));
  if (endLoading) wait.own(endLoading);
  owner.own(() => wait.end());
  const result = await work;
  wait.end();
  return result;
}

/** Opens a calendar when the user gets into an input, which takes no typed text. */
export class DateBox {
  private picker?: DatePicker;
  /** Tells the page that the back key has nothing left to close here. */
  private leave?: () => void;

  constructor(
    private readonly owner: Owner,
    private readonly input: HTMLInputElement,
    private readonly format: string,
    private readonly options: DatePickerOptions,
  ) {
    loadDatePicker();
    datePickers.addToArray(input);
    input.inputMode = 'none';
    listen(owner, input, 'beforeinput', () => false);
    const openSoon = () =>
      void setTimeout(
        owner.whileAlive(() => void this.open()),
        openingDelay,
      );
    whenEntered(owner, input, openSoon);
    // The input may have the focus already, as after a picked date.
    listen(owner, input, 'click', openSoon);
    listen(owner, input, 'keydown', ({ key }) => {
      if (key === 'ArrowDown') openSoon();
    });
  }

  /** Lets an open calendar show the present date and bounds. */
  refresh(): void {
    this.picker?.refresh();
  }

  close(): void {
    this.picker?.close();
  }

  private async open(): Promise<void> {
    const { input } = this;
    // The user may have gone on to another field.
    if (document.activeElement !== input) return;
    if (!this.picker) await this.createPicker();
    this.picker?.open();
  }

  private async createPicker(): Promise<void> {
    const { owner, input, format, options } = this;
    const library = await whileLoading(owner, loadDatePicker());
    if (owner.hasEnded) return;
    // The user may have come back before the library was there.
    this.picker ??= library?.addDatePicker(input, format, {
      ...options,
      owner,
      opensOnTap: false,
      isOnlyPicked: true,
      onOpen: () => {
        datePickers.setActiveDatePicker(input);
        this.leave = fieldBinding().closeOnBack(`${input.id}-calendar`, () => this.close());
      },
      onClose: () => {
        datePickers.setActiveDatePicker();
        this.leave?.();
        // Whoever works by keys goes on from here.
        if (document.activeElement === input) finishTyping();
      },
    });
  }
}
