import { RequestFault } from '../../core/transport/requestFault';
import { dayOf, numberOf } from './values';

/** Reads the request fields of one filter. Refuses an unreadable value with the name of its field. */
export class FilterFields {
  private readonly fields: Record<string, string>;
  private readonly key: string;

  /** The key is the filter's number, or "_DATE" for the date filter. */
  constructor(fields: Record<string, string>, key: string) {
    this.fields = fields;
    this.key = key;
  }

  text(name: string): string {
    return this.fields[this.nameOf(name)] ?? '';
  }

  number(name: string): number {
    const number = numberOf(this.text(name));
    return Number.isNaN(number) ? this.refuse(name, 'a number') : number;
  }

  /** A filter that was saved with a view has the number in the field for the text. */
  period(): number {
    const name = this.text('VALUE_PERIOD') ? 'VALUE_PERIOD' : 'VALUE_TXT';
    return /^\d{1,4}$/.test(this.text(name))
      ? Number(this.text(name))
      : this.refuse(name, 'a number of days or months');
  }

  day(name: string): string {
    return dayOf(this.text(name)) || this.refuse(name, 'a date');
  }

  /** A list of values is sent as JSON, in a field of its own. */
  list(): string[] {
    const name = `JSON_FILTER_DATA${this.key}`;
    try {
      const values = JSON.parse(this.fields[name] ?? '')[this.nameOf('VALUE_TXT')];
      return values.map(String);
    } catch {
      throw new RequestFault(`${name} holds no list of values`);
    }
  }

  private nameOf(name: string): string {
    return `FILTER${this.key}_${name}`;
  }

  private refuse(name: string, kind: string): never {
    throw new RequestFault(`${this.nameOf(name)} must be ${kind}, not "${this.text(name)}"`);
  }
}
