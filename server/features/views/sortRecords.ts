import { momentOf, monthOf, numberOf, textOf } from './values';

/** Sorts the records by a column: numbers as numbers, dates and months by time, and everything else as text. */
export function sortRecords(records: object[], field: string, isDescending: boolean): object[] {
  const rows = records.map((record) => ({ record, text: textOf(record[field as keyof object]) }));
  const readNumber = [numberOf, momentOf, monthOf].find((read) =>
    rows.every(({ text }) => text === '' || !Number.isNaN(read(text))),
  );
  const keyOf = (text: string) => {
    if (!readNumber) return text.toLowerCase();
    return text === '' ? Number.NEGATIVE_INFINITY : readNumber(text);
  };
  const direction = isDescending ? -1 : 1;
  return rows
    .map(({ record, text }) => ({ record, key: keyOf(text) }))
    .sort((one, other) => direction * (Number(one.key > other.key) - Number(one.key < other.key)))
    .map(({ record }) => record);
}
