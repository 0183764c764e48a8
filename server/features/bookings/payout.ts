import { form, formContainer, mandatory, submitAction } from '../../builders/forms';
import type { Action } from '../../core/feature';
import type { Context } from '../../core/marketplace';
import { perUser } from '../../core/state';
import { objectInField } from '../../core/transport/jsonField';
import type { Fields } from '../../core/transport/request';
import { accepted, isCheckOnly, refused } from '../forms/submitAnswers';
import { sampleCodes } from '../forms/submitSteps';
import { book, bookingsOf } from './bookings';

const firstBalance = 500_000;

/** Returns what the user's payouts have left, from whichever window they were booked. */
const balanceOf = (context: Context): number =>
  bookingsOf(context)
    .filter(({ KIND }) => KIND === 'Payout')
    .reduce((left, { FORM_DATA }) => left - Number(Object(FORM_DATA).AMOUNT), firstBalance);

export const payoutForm = form('PAYOUT_FORM', [
  mandatory('ACCOUNT', 'TEXT', { vType: 'NUMBER' }),
  mandatory('AMOUNT', 'AMOUNT', { linkedCurrComp: 'INR', appendCurrMode: 'SUF_CODE' }),
]);

export const payoutContainer = formContainer('PAYOUT_CONT', payoutForm, {
  ACTIONS: [
    submitAction('PAY', 'PAY_OUT / BOOKINGS', {
      EVENT_PRE_PROCESSORS: { PRE_CONFIRM_IND: 'Y', REAUTH_TYPE: 'OTP' },
    }),
    submitAction('SIGN', 'SIGN_PAYOUT / BOOKINGS', {
      EVENT_PRE_PROCESSORS: { REAUTH_TYPE: 'TXNSIGNING', ITEM_ID: 'PARAM2' },
    }),
  ],
});

/** A way in which users confirm a payout. */
interface Proof {
  /** Fields for the answer to the check. */
  challenge?: object;
  isGiven(fields: Fields, values: Record<string, unknown>): boolean;
  refusal: string;
}

/**
 * The answers of a user's last bookings, by what was checked. Each check allows one booking, and a repeated request gets
 * its answer again, since the first one may have been lost.
 */
const answersOf = perUser(() => new Map<string, object | undefined>());

const refuseAt = (itemId: string, reason: string) => refused(reason, { [itemId]: reason });

const payoutWith =
  (proof: Proof): Action =>
  (fields, context) => {
    const values = objectInField(fields, 'JSON_DATA');
    // Only these two values are stored, so that no code is.
    const { ACCOUNT, AMOUNT } = values;
    const amount = Number(AMOUNT);
    if (!/^\d+$/.test(String(ACCOUNT))) return refuseAt('ACCOUNT', 'The account is not known');
    if (!(amount > 0)) return refuseAt('AMOUNT', 'The amount must be above zero');
    const isCovered = amount <= balanceOf(context);
    const refuseAmount = () => refuseAt('AMOUNT', 'The amount is above your balance');
    const answers = answersOf(context);
    const checked = JSON.stringify([fields.INPUT_ACTION, ACCOUNT, amount]);
    if (isCheckOnly(fields)) {
      if (!isCovered) return refuseAmount();
      answers.set(checked, undefined);
      return accepted('', proof.challenge);
    }
    const isProven = fields.REQUEST_TYPE === 'VALIDATE' && proof.isGiven(fields, values);
    if (!isProven) return refused(proof.refusal);
    if (!answers.has(checked)) return refused('This payout has not been checked.');
    const earlier = answers.get(checked);
    if (earlier) return earlier;
    if (!isCovered) return refuseAmount();
    const DETAILS = `${amount.toFixed(2)} INR to ${ACCOUNT}`;
    const reference = book(
      { KIND: 'Payout', DETAILS, STATE: 'Booked', FORM_DATA: { ACCOUNT, AMOUNT } },
      context,
    );
    const answer = accepted(`Your payout is booked as ${reference}.`);
    answers.set(checked, answer);
    return answer;
  };

export const payOut = payoutWith({
  isGiven: (_, { KEY_OTP }) => KEY_OTP === sampleCodes.code,
  refusal: 'The code is wrong.',
});

export const signPayout = payoutWith({
  challenge: { PARAM1: sampleCodes.challenge },
  isGiven: ({ PARAM2 }) => PARAM2 === sampleCodes.response,
  refusal: 'The response is wrong.',
});
