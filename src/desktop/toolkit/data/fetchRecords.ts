import type { RequestParams } from '#core/server/requestConfig';
import { createAccessor } from '#core/store/accessor';
import { isArray } from '#core/values/kinds';
import { request } from '../requests/request';

/** These are paths into the answer. */
export interface ReaderSettings {
  /** Leads to the list of records. Without it, the answer is the list. */
  root?: string;
  totalProperty?: string;
}

interface LoadedRecords {
  records: unknown[];
  total: number;
}

interface RecordRequest {
  url?: string;
  params: RequestParams;
  reader?: ReaderSettings;
  signal: AbortSignal;
  /** Gets nothing if the request has failed, or has brought no list. */
  end(loaded?: LoadedRecords): void;
}

function readRecords(text: string, reader: ReaderSettings): LoadedRecords | undefined {
  try {
    const answer: unknown = JSON.parse(text);
    const records = reader.root ? createAccessor(reader.root)(answer) : answer;
    if (!isArray(records)) return undefined;
    const total = Number(createAccessor(reader.totalProperty)(answer)) || records.length;
    return { records, total };
  } catch {
    return undefined;
  }
}

/** Asks the server for the records of a store. */
export function fetchRecords({ reader = {}, end, ...sent }: RecordRequest): void {
  request({
    ...sent,
    success: ({ responseText }) => end(readRecords(responseText, reader)),
    failure: () => end(),
  });
}
