import { beforeAll, expect, it } from 'vitest';
import { defaultPreferences, defaultSystemPreferences } from '#core/needs';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { formatData } from './formatData';

beforeAll(() => {
  const dateFormat = {
    datePositionOne: 'dd',
    dateSeparatorOne: 'S',
    datePositionTwo: 'MMM',
    dateSeparatorTwo: 'S',
    datePositionThree: 'yyyy',
  };
  vq.preferences = {
    ...defaultPreferences,
    getDateFormatJson: () => dateFormat,
    getAmountFormatJson: () => ({ groupSeparator: ',', decimalSeparator: '.', groupSize: '3' }),
  };
  vq.systempreferences = { ...defaultSystemPreferences, getDefaultBankCCY: () => 'INR' };
  const getCurrDecimalPlaceList = () => ({ INR: '2', JPY: '0' });
  vq.globalcurrency = { metadata: { getCurrDecimalPlaceList, getDefaultCurrency: () => null } };
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_PAID: 'Paid' });
});

const prefix = { LINKED_SOURCE_CCY: 'INR', FLD_APPEND_CURRENCY_MODE: 'PREFIX' };
const postfix = { LINKED_SOURCE_CCY: 'JPY', FLD_APPEND_CURRENCY_MODE: 'POSTFIX' };
const unknownCurrency = { LINKED_SOURCE_CCY: 'XXX', FLD_APPEND_CURRENCY_MODE: 'PREFIX' };

it.each([
  ['date', '25/12/2019 10:15:00', {}, '25 Dec 2019'],
  ['DATE', new Date(2019, 11, 5), {}, '05 Dec 2019'],
  ['DATE', ' 25/12/2019 ', {}, '25 Dec 2019'],
  ['DATE', '', {}, ''],
  ['DATE', '31/02/2019 10:15:00', {}, '31/02/2019 10:15:00'],
  ['AMOUNT', '1234567.5', {}, '1,234,567.50'],
  ['AMOUNT', '1,234,567.5', {}, '1,234,567.50'],
  ['AMOUNT', '.5', prefix, 'INR 0.50'],
  ['AMOUNT', ' -.5 ', {}, '-0.50'],
  ['AMOUNT', '-1234.567', postfix, '-1,234 JPY'],
  ['FLOAT', '7', unknownCurrency, '7.00'],
  ['AMOUNT', '', prefix, ''],
  ['AMOUNT', 'on request', prefix, 'on request'],
  ['PERCENTAGE', '12', {}, '12 %'],
  ['PERCENTAGE', '', {}, '--'],
  ['TRANSLATEDVALUE', 'PAID', {}, 'Paid'],
  ['TRANSLATEDVALUE', 'OPEN', {}, '?LBL_OPEN?'],
  ['STRING', 'it\'s "<b>new</b>"', {}, 'it\'s "<b>new</b>"'],
  ['STRING', '', {}, '--'],
  ['OTHER', '5', {}, '5'],
  ['', '5', {}, '5'],
])('formatData(%j, %j, %j) gives %j', (dataType, value, column, shown) => {
  expect(formatData(dataType, value, column)).toBe(shown);
});
