import { choice, form, formContainer, submitAction } from '../../builders/forms';
import type { Action } from '../../core/feature';
import {
  amountFormatFor,
  amountFormats,
  dateFormats,
  nameOfAmountFormat,
} from '../../core/startUp/formats';
import { header } from '../../core/transport/envelopes';
import { objectInField } from '../../core/transport/jsonField';
import { accepted, refused } from '../forms/submitAnswers';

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

export const currentFormats: Action = (_, { settings, nextSettings }) => {
  const chosen = { ...settings, ...nextSettings };
  return {
    ...header,
    VALUES: { DATE_FORMAT: chosen.setDateFormat, AMOUNT_FORMAT: nameOfAmountFormat(chosen) },
  };
};

const refuseAt = (itemId: string) =>
  refused('The preferences were not saved.', { [itemId]: 'Choose one of these formats' });

export const saveFormats: Action = (fields, { nextSettings, user }) => {
  const values = objectInField(fields, 'JSON_DATA');
  const [date, amount] = [String(values.DATE_FORMAT), String(values.AMOUNT_FORMAT)];
  if (!Object.hasOwn(dateFormats, date)) return refuseAt('DATE_FORMAT');
  if (!Object.hasOwn(amountFormats, amount)) return refuseAt('AMOUNT_FORMAT');
  Object.assign(nextSettings, dateFormats[date], amountFormatFor(user.binding, amount));
  return accepted('Your preferences are saved. They hold from the next start of the app.');
};
