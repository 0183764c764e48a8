import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlEncode } from '#core/values/texts';

/** Tells that the day in a field is a holiday. The callback runs when the user has read it. */
export function showHolidayDialog(fieldLabel: string, okHandler: () => void) {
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
