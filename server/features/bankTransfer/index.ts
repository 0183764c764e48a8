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

/** The references of a user's transfers, by the window from which each was sent. */
const sentBy = perUser(() => new Map<string, string>());

const refused = (...reasons: string[]) => ({ SUBMIT_SUCCESS: 'N', ERR_MESS: reasons });

/** Older screens read other members of an answer than today's forms. */
function saveTransfer({ AMOUNT, PARCEL, WINDOW_KEY }: Fields, context: Context) {
  const sent = sentBy(context);
  // The window stays open only if the answer to its transfer got lost.
  const earlier = WINDOW_KEY && sent.get(WINDOW_KEY);
  if (earlier) {
    return refused(`Your money is on its way already, as ${earlier}.`, 'Close this window.');
  }
  if (Number(AMOUNT) > largest) {
    return refused('One transfer can be of at most 500,000 rupees.', 'Send the rest another day.');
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
  const reference = `T-${1001 + sent.size}`;
  // A page from before the last build sends no key.
  sent.set(WINDOW_KEY ?? reference, reference);
  return {
    SUBMIT_SUCCESS: 'Y',
    status: 'SENT',
    message: 'Your money is on its way.',
    transaction_ref: reference,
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
