import { clone } from '#core/values/copy';
import { isArray, isEmpty, isObject } from '#core/values/kinds';
import { isInRow, type ModelData, type ValueAddress } from './modelData';

/** The value of a field that may show an entry which the model doesn't get. */
interface RefusingValue {
  isRefusing: boolean;
}

const isBlank = (value: unknown): boolean =>
  isArray(value) || isObject(value) ? Object.values(value).every(isBlank) : isEmpty(value);

/** A form fills the gaps in its data with empty values, and a field may store a number as text. */
function saySame(one: unknown, other: unknown): boolean {
  if (isBlank(one) || isBlank(other)) return isBlank(one) && isBlank(other);
  const [first, second] = [one, other].map((value) =>
    isArray(value) || isObject(value) ? (value as ModelData) : undefined,
  );
  if (!first || !second) return String(one) === String(other);
  const names = new Set([...Object.keys(first), ...Object.keys(second)]);
  return [...names].every((name) => saySame(first[name], second[name]));
}

/** Knows which values of a form come from its user, and what stood there before. */
export class UserEntries {
  /** The first values of the changed items. The rows of a sub-form count as one item. */
  private readonly before = new Map<string, unknown>();
  private readonly refusing = new Set<RefusingValue>();

  /** Call this before the user's value is written. */
  note(data: ModelData, address: ValueAddress): void {
    const id = isInRow(address) ? address.multiFormId : address.itemId;
    if (!this.before.has(id)) this.before.set(id, clone(data[id]));
  }

  /** Data has been loaded, and has replaced all values but those at these addresses. */
  compareWith(data: ModelData, entered: ValueAddress[]): void {
    for (const [id, value] of Object.entries(data)) if (!isEmpty(value)) this.before.delete(id);
    for (const address of entered) this.note(data, address);
  }

  noteRefusal(value: RefusingValue): void {
    this.refusing.add(value);
  }

  /** Says whether a field shows an entry that the form's data doesn't have. */
  get isRefusing(): boolean {
    return [...this.refusing].some(({ isRefusing }) => isRefusing);
  }

  /** Call this when the data has been sent, so that leaving the form loses nothing. */
  forget(): void {
    this.before.clear();
    this.refusing.clear();
  }

  /** Returns whether an entry is left. The user, or the form, may have taken it back. */
  isLeftIn(data: ModelData): boolean {
    return [...this.before].some(([id, value]) => !saySame(value, data[id])) || this.isRefusing;
  }
}
