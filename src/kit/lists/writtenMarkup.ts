import { type ListValue, readListValue } from '#core/store/listAnswer';
import type { StoreRecord } from '#core/store/storeRecord';
import { isArray, isObject, isString } from '#core/values/kinds';

/** Returns the texts that could be markup, also those of the records within groups. */
const markedTexts = (records: unknown[]): string[] =>
  records
    .filter(isObject)
    .flatMap((record) => Object.values(record))
    .flatMap((value) => {
      if (isArray(value)) return markedTexts(value);
      return isString(value) && value.includes('<') ? [value] : [];
    });

/** Knows the markup that business code has put into records. All other texts of records are plain, whatever they look like. */
export class WrittenMarkup {
  private readonly written = new Set<unknown>();

  /** Runs business code that may write into the records of an answer. */
  follow(value: ListValue<StoreRecord>, run: () => void): void {
    const textsNow = () => markedTexts(readListValue(value).records);
    const sent = new Set(textsNow());
    run();
    for (const text of textsNow()) if (!sent.has(text)) this.written.add(text);
  }

  has(text: unknown): boolean {
    return this.written.has(text);
  }
}
