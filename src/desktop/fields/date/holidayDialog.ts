import { showDialog } from '#core/dialogs/dialog';
import type { Dialog } from '#core/needs';
import { frameworkText } from '#core/texts/frameworkText';
import { isArray } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import type { DateField } from '../../toolkit/dates/dateField';

/** Tells that the day in a field is a holiday. The callback runs when the user has read it. */
function showHolidayDialog(fieldLabel: string, okHandler: () => void): Dialog {
  const parts = [
    frameworkText('LBL_SELECTED', 'The day chosen for'),
    fieldLabel,
    frameworkText('LBL_DATE_IS_HOLIDAY', 'is a holiday. Choose another.'),
  ];
  const refusal = {
    dialogType: 'ERROR',
    cls: 'portal_neg_btn',
    title: frameworkText('LBL_ERROR', 'Error'),
    message: htmlEncode(parts.join(' ')),
  };
  return showDialog(refusal, okHandler);
}

export type HolidayGuard = ReturnType<typeof holidayGuard>;

/** Refuses a holiday that code has set, and that the user could not have picked. */
export function holidayGuard(field: DateField, empty: () => void) {
  /** Open while the user reads that the day is a holiday. */
  let dialog: Dialog | undefined;
  // A server without holidays may send a list of one empty text.
  const showsHoliday = () =>
    field.getText() !== '' &&
    isArray(field.disabledDates) &&
    field.disabledDates.includes(field.getText());
  return {
    /** Tells the user once, and then empties the field. */
    check(fieldLabel: string): void {
      if (!field.rendered || dialog || !showsHoliday()) return;
      dialog = showHolidayDialog(fieldLabel, () => {
        dialog = undefined;
        // Code may have set another day meanwhile.
        if (showsHoliday()) empty();
      });
    },
    close: () => dialog?.close(),
  };
}
