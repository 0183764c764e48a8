import type { Owner } from '#core/components/lifetime';
import { datePreferences } from '#core/dates/datePreferences';
import { usersStyle } from '#core/numbers/amountFormatter';
import { amountMask, fitsMask, VFVR } from '#core/registries/validationTypes';
import { readAmount } from '#forms/values/numbers/plainAmount';
import { isTouchDevice } from '#kit/document/gestures/gestures';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import type { FormValue } from '#kit/lists/filters/filterObject';
import type { FilterRefusal } from '#kit/lists/filters/filterRefusal';
import { showTip } from '#kit/responsive/tips';

const errorIcon = '.vq-form__err';

async function addCalendars(inputs: HTMLInputElement[]): Promise<void> {
  const { addDatePicker } = await import('#kit/document/calendar/datePicker');
  for (const input of inputs) {
    if (!input.isConnected) continue;
    // On a touch device, the calendar opens without the keyboard.
    if (isTouchDevice()) input.inputMode = 'none';
    const picker = addDatePicker(input, datePreferences.getDateFormat());
    input.addEventListener('focus', () => picker.open());
  }
}

const numeric = '[vtype="numeric"]';

/**
 * Limits fields for amounts and numbers to digits and the signs beside them, among them those with
 * which the list writes its amounts. Pasted text is checked later.
 */
function refuseLetters(event: JQuery.TriggeredEvent): void {
  const { inputType, data } = event.originalEvent as InputEvent;
  const mask = VFVR.getVtype('AMOUNT')?.mask ?? amountMask;
  const { groupSeparator, decimalSeparator } = usersStyle();
  const typed = (data ?? '').replaceAll(groupSeparator, '').replaceAll(decimalSeparator, '.');
  if (inputType === 'insertText' && !fitsMask(typed, mask)) event.preventDefault();
}

/** The first entry of a choice may only ask for one. It counts as an empty text. */
const enteredValue = ({ value, dataset }: HTMLInputElement | HTMLSelectElement): string =>
  dataset.filteringType === 'enum' && value === 'select' ? '' : value;

function unmark(group: Element): void {
  group.classList.remove('has-error');
  group.querySelector(errorIcon)?.classList.replace('show', 'hidden');
}

/**
 * Shows the form for the filter on one column. The list draws the form's container again for each
 * answer.
 */
export class FilterForm {
  constructor(
    private readonly list: HTMLElement,
    owner: Owner,
  ) {
    listen(owner, list, 'beforeinput', `[data-filter-form] ${numeric}`, refuseLetters);
    listen(owner, list, 'focusin', '[data-filter-form] .has-error', (event) =>
      unmark(event.currentTarget),
    );
  }

  /** The values are those that the user had typed before. */
  show(markup: string, values: FormValue[] = []): void {
    const form = $(this.list).find('[data-filter-form]').empty().prop('innerHTML', markup);
    const fields = this.fields();
    for (const [index, { value }] of values.entries()) {
      const field = fields[index];
      if (field) field.value = String(value ?? '');
    }
    this.container.removeClass('hidden');
    const dates = form.find<HTMLInputElement>('[data-enablecalender="true"] input').toArray();
    if (dates.length > 0) addCalendars(dates);
    else fields[0]?.focus();
  }

  close(): void {
    this.container.addClass('hidden');
  }

  values(): FormValue[] {
    return this.fields().map((field) => ({
      name: field.name,
      value: enteredValue(field),
      ...(field.matches(numeric) && { amount: readAmount(field.value) }),
    }));
  }

  get isFilled(): boolean {
    return this.fields().some((field) => enteredValue(field).trim() !== '');
  }

  /** Returns the label of the chosen value, if the form offers a choice of values. */
  chosenText(): string | undefined {
    const choices = this.container.find<HTMLSelectElement>('[data-filtering-type="enum"]')[0];
    return choices?.selectedOptions[0]?.text;
  }

  refuse({ fieldIndex, message }: FilterRefusal): void {
    this.container.find('.has-error').each((_, group) => unmark(group));
    const group = this.fields()[fieldIndex]?.closest('.input-group');
    const icon = group?.querySelector<HTMLElement>(errorIcon);
    if (!group || !icon) return;
    group.classList.add('has-error');
    icon.classList.replace('hidden', 'show');
    icon.dataset.originalTitle = message;
    showTip(icon);
  }

  private get container(): JQuery {
    return $(this.list).find('[data-filterformcontainer]');
  }

  private fields(): (HTMLInputElement | HTMLSelectElement)[] {
    return [
      ...this.list.querySelectorAll<HTMLInputElement>('[data-filter-form] :is(input, select)'),
    ];
  }
}
