import { isArray } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { fillPlaceholders } from '../../toolkit/base/setContent';

/** Decodes the character references that the server writes into texts. */
const readable = (record: object): object =>
  Object.fromEntries(Object.entries(record).map(([name, value]) => [name, htmlDecode(value)]));

/**
 * A template with placeholders in single braces, such as {NAME}. The values are texts, and a missing one is empty.
 */
export class PlaceholderTemplate {
  constructor(readonly html: string) {}

  /** Returns the markup for a record. For a list of records it repeats the template. */
  apply(data: object): string {
    const records = (isArray(data) ? data : [data]) as object[];
    return records
      .map((record) => fillPlaceholders(this.html, readable(record)).toString())
      .join('');
  }
}
