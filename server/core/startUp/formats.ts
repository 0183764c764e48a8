import type { Binding } from './bindings';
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

/** The settings for each date format, by its name. */
export const dateFormats: Record<string, Settings> = {
  'dd/MM/yyyy': dateSettings(['dd', 'MM', 'yyyy'], '/'),
  'MM-dd-yyyy': dateSettings(['MM', 'dd', 'yyyy'], '-'),
  'yyyy-MM-dd': dateSettings(['yyyy', 'MM', 'dd'], '-'),
};

/** Writes a time of the form `10/03/2026 12:00:00`, or a day, as the user reads it. Other texts stay. */
export const inUserFormat = (text: string, { setDateFormat }: Settings): string =>
  text.replace(/^(\d\d)\/(\d\d)\/(\d{4})(?= |$)/, (_, day, month, year) =>
    String(setDateFormat).replace('dd', day).replace('MM', month).replace('yyyy', year),
  );

/**
 * Reads a day in any of the formats, and returns it as `10/03/2026`. Other texts stay. A window that was open before the
 * user chose another format goes on with the former one.
 */
export function fromUserFormat(text: string): string {
  const format = Object.keys(dateFormats).find((one) =>
    new RegExp(`^${one.replace(/[dMy]/g, '\\d')}$`).test(text),
  );
  if (!format) return text;
  const part = (name: string) => {
    const start = format.indexOf(name);
    return text.slice(start, start + name.length);
  };
  return `${part('dd')}/${part('MM')}/${part('yyyy')}`;
}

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

/** Writes an amount with two decimals, as the user reads it. */
export function amountInUserFormat(amount: number, { setAmountFormatJson }: Settings): string {
  const { groupSeparator, decimalSeparator, leadingGroupSize } = setAmountFormatJson as Settings;
  const signs: Settings = { ',': groupSeparator, '.': decimalSeparator };
  return amount
    .toLocaleString(leadingGroupSize === '2' ? 'en-IN' : 'en-US', {
      minimumFractionDigits: 2,
      maximumFractionDigits: 2,
    })
    .replace(/[,.]/g, (sign) => String(signs[sign]));
}

/** The settings for each amount format, by its name. */
export const amountFormats: Record<string, Settings> = {
  USA: amountSettings('USA', {}),
  INDIA: amountSettings('INDIA', { leadingGroupSize: '2' }),
  EUROPE: amountSettings('EUROPE', { groupSeparator: '.', decimalSeparator: ',' }),
};

/** Touch screens group the digits that a user types in pairs, unless the format has this name. */
const threefoldPattern = '#,###.##';

/** Returns the settings for the format with this name. Bindings have different names for the same format. */
export const amountFormatFor = (binding: Binding, name: string): Settings => ({
  ...amountFormats[name],
  ...(binding === 'touch' && name !== 'INDIA' && { setAmountFormat: threefoldPattern }),
});

/** Returns the name of the format in the settings, whatever the binding calls it. */
export function nameOfAmountFormat({ setAmountFormatJson }: Settings): string | undefined {
  // Tests read this file in the browser, which lacks Node's comparison.
  const textOf = (format: unknown) => JSON.stringify(Object.entries(format ?? {}).sort());
  const wanted = textOf(setAmountFormatJson);
  return Object.keys(amountFormats).find(
    (name) => textOf(amountFormats[name]?.setAmountFormatJson) === wanted,
  );
}
