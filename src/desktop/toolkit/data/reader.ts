import { createAccessor } from '#core/store/accessor';
import { isArray, isEmpty, isString } from '#core/values/kinds';

/** All but the last of these are paths into the answer. */
export interface ReaderSettings {
  /** The path to the list of records. Without it, the answer is the list. */
  root?: string;
  totalProperty?: string;
  /** The path to the id inside a record. Without it, the store makes the ids. */
  idProperty?: string;
}

export interface ReadRecords {
  records: unknown[];
  /** The number of records that the server has in all. */
  total: number;
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** Finds the records in the answers to a store. */
export class Reader {
  /** The last answer as a whole, also one without records. */
  lastAnswer?: unknown;

  constructor(readonly settings: ReaderSettings = {}) {}

  /** Reads a text or an object. Returns undefined if it contains no list. */
  read(given: unknown): ReadRecords | undefined {
    const { root, totalProperty } = this.settings;
    const answer = isString(given) ? parse(given) : given;
    this.lastAnswer = answer;
    const found = root ? createAccessor(root)(answer) : answer;
    // The servers send an empty text or null for an empty list.
    const records = found === '' || found === null ? [] : found;
    if (!isArray(records)) return undefined;
    const total = Number(createAccessor(totalProperty)(answer)) || records.length;
    return { records, total };
  }

  idOf(record: unknown): string | number | undefined {
    const id = createAccessor<string | number>(this.settings.idProperty)(record);
    return isEmpty(id) ? undefined : id;
  }
}
