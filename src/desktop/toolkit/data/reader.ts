import { createAccessor } from '#core/store/accessor';
import { recordsIn } from '#core/store/listAnswer';
import { isEmpty, isObject, isString } from '#core/values/kinds';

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
    // Without a path to the records, an object is an answer of another kind.
    const records = root || !isObject(found) ? recordsIn(found) : undefined;
    if (!records) return undefined;
    const total = Number(createAccessor(totalProperty)(answer)) || records.length;
    return { records, total };
  }

  idOf(record: unknown): string | number | undefined {
    const id = createAccessor<string | number>(this.settings.idProperty)(record);
    return isEmpty(id) ? undefined : id;
  }
}
