import { serverScript } from '../../builders/scripts';
import type { Feature } from '../../core/feature';
import { displayTime } from '../../core/indiaTime';
import type { Context } from '../../core/marketplace';
import { perUser } from '../../core/state';
import type { Fields } from '../../core/transport/request';
import texts from './texts.json';

const largest = 500_000;

/** The bank doesn't know this parcel. */
const unknownParcel = 'N-013';

const sentBy = perUser(() => ({ count: 0 }));

/** Older screens read other members of an answer than today's forms. */
function saveTransfer({ AMOUNT, PARCEL }: Fields, context: Context) {
  if (Number(AMOUNT) > largest) {
    return {
      SUBMIT_SUCCESS: 'N',
      ERR_MESS: ['One transfer can be of at most 500,000 rupees.', 'Send the rest another day.'],
    };
  }
  if (PARCEL === unknownParcel) {
    return {
      success: 'false',
      failed_msg: 'The bank has refused a transfer.',
      failed_ref: [PARCEL],
      failed_message: ['No sale is known for this parcel.'],
      end_msg: 'Close this window to withdraw it.',
      INPUT_REFERENCE_NO: PARCEL,
      PRODUCT_NAME: 'TRANSFER',
    };
  }
  const sent = sentBy(context);
  sent.count += 1;
  return {
    SUBMIT_SUCCESS: 'Y',
    status: 'SENT',
    message: 'Your money is on its way.',
    transaction_ref: `T-${1000 + sent.count}`,
    date_time: displayTime(context.now()),
    transaction: 'Bank transfer',
  };
}

/** On the desktop, sellers pay from a window that is built like those of older screens. */
export const bankTransfer: Feature = {
  texts,
  modules: serverScript('bankTransfer', 'BANK_TRANSFER'),
  actions: {
    'SAVE_TRANSFER_ACTION / BANK_TRANSFER': saveTransfer,
    'WITHDRAW_TRANSFER / BANK_TRANSFER': () => ({ status: 'WITHDRAWN' }),
  },
};
