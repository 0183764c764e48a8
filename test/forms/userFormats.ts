/*
 * Sets the global preferences, currencies and messages that the form checks read, so that tests
 * can choose amount and date formats. `useUsualFormats` restores the usual state before each test,
 * and a test then changes single settings through the other functions. All of them write to the
 * shared `vq` object, so a change lasts until the next reset.
 */
import { beforeEach } from 'vitest';
import { type AmountFormat, defaultPreferences, defaultSystemPreferences } from '#core/needs';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { registerBuiltInTypes } from '#forms/checks/builtInTypes';

export const amountFormats = {
  us: { groupSeparator: ',', decimalSeparator: '.' },
  indian: { groupSeparator: ',', decimalSeparator: '.', leadingGroupSize: '2' },
  european: { groupSeparator: '.', decimalSeparator: ',' },
  spaced: { groupSeparator: 'S', decimalSeparator: ',' },
  swiss: { groupSeparator: "'", decimalSeparator: '.' },
} satisfies Record<string, AmountFormat>;

export type AmountFormatName = keyof typeof amountFormats;

/**
 * Later spreads win: the changes go over the current preferences, and those over the defaults. A
 * test can therefore set an amount format and then a date format without losing the first.
 */
export function prefer(changes: Partial<typeof defaultPreferences>): void {
  vq.preferences = { ...defaultPreferences, ...vq.preferences, ...changes };
}

export const preferAmounts = (name: AmountFormatName): void =>
  prefer({ getAmountFormatJson: () => amountFormats[name] });

/** Sets a date format such as "dd-MM-yyyy". "N" means no separator. */
export function preferDates(pattern: string): void {
  // The group in the expression makes `split` keep the separators: "dd-MM-yyyy" gives dd, -, MM,
  // -, yyyy. Any character but d, M and y separates, so "ddNMMNyyyy" gives N twice.
  const [one, first, two, second, three] = pattern.split(/([^dMy])/);
  const format = {
    datePositionOne: one,
    dateSeparatorOne: first,
    datePositionTwo: two,
    dateSeparatorTwo: second,
    datePositionThree: three,
  };
  prefer({ getDateFormatJson: () => format });
}

/**
 * Replaces all system preferences, unlike `prefer`, which keeps earlier changes.
 */
export function setBankCurrency(currency: string | null): void {
  vq.systempreferences = { ...defaultSystemPreferences, getDefaultBankCCY: () => currency };
}

const plainMessages = [
  'ERR_INVALID_AMOUNT',
  'ERR_INVALID_DECIMAL_NUMBER',
  'ERR_INVALID_NUMBER',
  'ERR_INVALID_DATE',
  'ERR_VALID_SELECT',
  'ERROR_ATLEAST_ONE_SELECT',
];

function setUsualFormats(): void {
  // Drops what earlier tests have set. The defaults themselves are unchanged, because `prefer`
  // copies them into a new object.
  vq.preferences = defaultPreferences;
  setBankCurrency(null);
  vq.globalcurrency = {
    metadata: {
      // Place counts are texts, and the one for XAU is blank, so tests can cover a currency
      // without a number here.
      getCurrDecimalPlaceList: () => ({ INR: '2', KWD: '3', JPY: '0', XAU: ' ' }),
      getDefaultCurrency: () => 'INR',
    },
  };
  VRB.addBundle(VRB.getFWBundleKey(), {
    ...Object.fromEntries(plainMessages.map((key) => [key, key])),
    ERR_MANDATORY: '{0} is required',
    ERR_MANDATORY_COMBOBOX: '{0}: choose one',
    ERR_MINLENGTH_EXCEED: '{0}: at least {1}',
    ERR_MAXLENGTH_EXCEED: '{0}: at most {1}',
    AMOUNT_FIELD_MAXLENGTH: '20',
    LBL_NULL_VAL: '--',
  });
  registerBuiltInTypes();
}

/** Starts each test of the file with the usual formats. A message without placeholders reads like its key. */
export const useUsualFormats = (): void => beforeEach(setUsualFormats);
