/*
 * Builds the form for the formats of dates and amounts, and answers the actions that load and save
 * it. Loading returns the current choice with a version, and saving checks the sent choice and
 * that version before it writes to `nextSettings`. Both directions use the same two field names,
 * so their versions can be compared.
 */
import { choice, form, formContainer, submitAction } from '../../builders/forms';
import type { Action } from '../../core/feature';
import type { Context } from '../../core/marketplace';
import {
  amountFormatFor,
  amountFormats,
  dateFormats,
  nameOfAmountFormat,
} from '../../core/startUp/formats';
import { header } from '../../core/transport/envelopes';
import { objectInField } from '../../core/transport/jsonField';
import { refuseOlder, versionOf } from '../../core/versions';
import { accepted, refused } from '../forms/submitAnswers';

/**
 * The keys are the values that the form sends, so each must also be a key of `dateFormats`, or
 * saving refuses it.
 */
const dateExamples = {
  'dd/MM/yyyy': '31/03/2026',
  'MM-dd-yyyy': '03-31-2026',
  'yyyy-MM-dd': '2026-03-31',
};

const amountExamples = { USA: '1,234,567.50', INDIA: '12,34,567.50', EUROPE: '1.234.567,50' };

export const formatsForm = form(
  'UPDATE_PREF_FORM',
  [
    choice('DATE_FORMAT', 'RADIO_GROUP', dateExamples, { requiredInd: 'Y' }),
    choice('AMOUNT_FORMAT', 'RADIO_GROUP', amountExamples, { requiredInd: 'Y' }),
  ],
  { sync: 'never' },
);

export const formatsContainer = formContainer('UPDATE_PREF_FORM_CONTAINER', formatsForm, {
  ACTIONS: [submitAction('SAVE_FORMATS', 'SAVE_FORMATS / USER_PREF_CODE')],
});

/**
 * `nextSettings` is spread last, so the form shows a saved choice even while the app still runs
 * with the earlier one.
 */
function chosenFormats({ settings, nextSettings }: Context) {
  const chosen = { ...settings, ...nextSettings };
  return { DATE_FORMAT: chosen.setDateFormat, AMOUNT_FORMAT: nameOfAmountFormat(chosen) };
}

export const currentFormats: Action = (_, context) => {
  const formats = chosenFormats(context);
  return { ...header, VALUES: { ...formats, ...versionOf(formats) } };
};

const refuseAt = (itemId: string) =>
  refused('The preferences were not saved.', { [itemId]: 'Choose one of these formats' });

export const saveFormats: Action = (fields, context) => {
  const { nextSettings, user } = context;
  const values = objectInField(fields, 'JSON_DATA');
  const [date, amount] = [String(values.DATE_FORMAT), String(values.AMOUNT_FORMAT)];
  // `Object.hasOwn` also refuses inherited names such as `constructor`. A missing field has become
  // the text `undefined` and is refused as well.
  if (!Object.hasOwn(dateFormats, date)) return refuseAt('DATE_FORMAT');
  if (!Object.hasOwn(amountFormats, amount)) return refuseAt('AMOUNT_FORMAT');
  const next = { DATE_FORMAT: date, AMOUNT_FORMAT: amount };
  const stored = chosenFormats(context);
  // The version is compared before `Object.assign`, since a choice based on older data must not
  // reach the settings.
  refuseOlder('The choice of formats', { version: values.VERSION, stored, next });
  // Both formats are written together, after both checks, so a bad amount format cannot leave a
  // new date format behind.
  Object.assign(nextSettings, dateFormats[date], amountFormatFor(user.binding, amount));
  const text = 'Your preferences are saved. They hold from the next start of the app.';
  return accepted(text, versionOf(next));
};
