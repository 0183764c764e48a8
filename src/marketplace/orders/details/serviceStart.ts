import { formatDate } from '#core/dates/dateText';
import { requestFormat } from '#core/dates/typedDates';
import { readDay } from '#forms/values/dates/typedDate';
import { showError } from '../../common/screens/dialogBox';
import { offerDays } from '../controls/dayPicker';
import { updateServiceStartDate } from '../requests/serviceStartDate';

const pickedFormat = 'd-m-Y';

/** Either the input or the group around it may have the id. */
export function offerStartDays(screen: HTMLElement): void {
  const input = screen.querySelector<HTMLInputElement>(
    'input#SERVICE_START_DATE, #SERVICE_START_DATE input',
  );
  if (input) offerDays(input, { format: pickedFormat, takesText: true });
}

function typedDay(screen: HTMLElement, contractNumber: string): Date | undefined {
  const inputs = screen.querySelectorAll<HTMLInputElement>('[data-item-id="serviceStartSate"]');
  const input = [...inputs].find(({ dataset }) => dataset.contractNumber === contractNumber);
  const text = input?.value.trim() ?? '';
  return readDay(text, pickedFormat) ?? readDay(text, requestFormat);
}

/** Tomorrow is the first day on which a service can begin. */
export function sendStartDay(button: HTMLElement, screen: HTMLElement): Promise<void> | undefined {
  const { contractNumber = '' } = button.dataset;
  const day = typedDay(screen, contractNumber);
  if (day && day > new Date()) {
    return updateServiceStartDate(contractNumber, formatDate(day, requestFormat));
  }
  showError('Service Start Date should be greater than todays date');
}
