import AirDatepicker, { type AirDatepickerOptions } from 'air-datepicker';
import 'air-datepicker/air-datepicker.css';
import english from 'air-datepicker/locale/en';
import { formatDate, readDate } from '#core/dates/dateText';
import { placeBeside } from '../responsive/placing';
import { isTouchDevice } from './gestures';
import { $ } from './jquery';
import './removal';
import './datePicker.css';

/** The file of the language is no ES module, and the build and the tests wrap it differently. */
const locale = 'default' in english ? (english.default as typeof english) : english;

/**
 * Lets the user pick the date of a field that also takes typed dates. The format is a pattern in
 * single-letter codes. The picker goes with its field.
 */
export function addDatePicker(
  input: HTMLInputElement,
  format: string,
  options: AirDatepickerOptions = {},
): AirDatepicker {
  const date = readDate(input.value, format);
  // Under a finger it fills the screen, and no keyboard comes up.
  const place: AirDatepickerOptions = isTouchDevice()
    ? { isMobile: true }
    : {
        position: ({ $datepicker, $target }) => {
          placeBeside($target, $datepicker, 'bottom-start', 4);
        },
      };
  const picker = new AirDatepicker(input, {
    locale,
    autoClose: true,
    keyboardNav: false,
    dateFormat: (picked) => formatDate(picked, format),
    selectedDates: date ? [date] : false,
    ...place,
    ...options,
  });
  $(input).on('destroyed', () => picker.destroy());
  return picker;
}
