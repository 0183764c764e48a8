import { isArray } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { fillPlaceholders } from '../../toolkit/base/setContent';

/** The server writes character references into texts. */
const readable = (record: object): object =>
  Object.fromEntries(Object.entries(record).map(([name, value]) => [name, htmlDecode(value)]));

/** Has places in single braces, such as {NAME}. Their values are texts, and a missing one is empty. */
export class PlacesTemplate {
  constructor(readonly html: string) {}

  /** Returns the markup for a record. For a list of records it repeats the template. */
  apply(data: object): string {
    const records = (isArray(data) ? data : [data]) as object[];
    return records
      .map((record) => fillPlaceholders(this.html, readable(record)).toString())
      .join('');
  }
}
