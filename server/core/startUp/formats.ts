import type { Settings } from './preferences';

function dateSettings(parts: string[], separator: string): Settings {
  const [datePositionOne, datePositionTwo, datePositionThree] = parts;
  return {
    setDateFormat: parts.join(separator),
    setDateFormatJson: {
      datePositionOne,
      dateSeparatorOne: separator,
      datePositionTwo,
      dateSeparatorTwo: separator,
      datePositionThree,
    },
  };
}

/** Holds the settings for each way to write a date, by its name. */
export const dateFormats: Record<string, Settings> = {
  'dd/MM/yyyy': dateSettings(['dd', 'MM', 'yyyy'], '/'),
  'MM-dd-yyyy': dateSettings(['MM', 'dd', 'yyyy'], '-'),
  'yyyy-MM-dd': dateSettings(['yyyy', 'MM', 'dd'], '-'),
};

const amountSettings = (name: string, format: object): Settings => ({
  setAmountFormat: name,
  setAmountFormatJson: {
    groupSeparator: ',',
    decimalSeparator: '.',
    groupSize: '3',
    leadingGroupSize: '3',
    allowPositiveOnly: 'N',
    ...format,
  },
});

/** Holds the settings for each way to write an amount, by its name. */
export const amountFormats: Record<string, Settings> = {
  USA: amountSettings('USA', {}),
  INDIA: amountSettings('INDIA', { leadingGroupSize: '2' }),
  EUROPE: amountSettings('EUROPE', { groupSeparator: '.', decimalSeparator: ',' }),
};
