import { datePreferences } from '#core/dates/datePreferences';
import { formatDate } from '#core/dates/dateText';
import { readDay, requestFormat } from '#core/dates/typedDates';
import { showError } from '../../common/screens/dialogBox';
import { lockWhile } from '../../common/screens/lockWhile';
import { offerDays } from '../controls/dayPicker';
import { updateServiceStartDate } from '../requests/serviceStartDate';

/**
 * Returns the patterns in which the seller may type the day. The calendar writes the first one. It is the user's own if
 * that doesn't begin with the day, since 03-11-2026 would mean another day to such a user. Only what can't be read in
 * that order begins with the day.
 */
function patterns(): [string, ...string[]] {
  const own = datePreferences.getDateFormat();
  if (/^[dj]/.test(own)) return ['d-m-Y', requestFormat];
  const withSign = (sign: string) => own.replace(/[^a-z]+/gi, sign);
  return [own, withSign('-'), withSign('/'), 'd-m-Y', requestFormat];
}

/** Either the input or the group around it may have the id. */
export function offerStartDays(screen: HTMLElement): void {
  const input = screen.querySelector<HTMLInputElement>(
    'input#SERVICE_START_DATE, #SERVICE_START_DATE input',
  );
  if (!input) return;
  const [format] = patterns();
  offerDays(input, { format, takesText: true });
  if (format === datePreferences.getDateFormat()) {
    input.placeholder = datePreferences.getParsedDateFormat().toUpperCase();
  }
}

function inputFor(contractNumber: string, screen: HTMLElement): HTMLInputElement | undefined {
  const inputs = screen.querySelectorAll<HTMLInputElement>('[data-item-id="serviceStartSate"]');
  return [...inputs].find(({ dataset }) => dataset.contractNumber === contractNumber);
}

function typedDay(input?: HTMLInputElement): Date | undefined {
  const text = input?.value.trim() ?? '';
  return patterns()
    .map((pattern) => readDay(text, pattern))
    .find(Boolean);
}

/** Tomorrow is the first day on which a service can begin. */
export function sendStartDay(button: HTMLElement, screen: HTMLElement): Promise<void> | undefined {
  const { contractNumber = '' } = button.dataset;
  const input = inputFor(contractNumber, screen);
  const day = typedDay(input);
  if (day && day > new Date()) {
    const text = formatDate(day, requestFormat);
    return lockWhile(
      input?.closest<HTMLElement>('.input-group'),
      updateServiceStartDate(contractNumber, text),
    );
  }
  showError('Service Start Date should be greater than todays date');
}
