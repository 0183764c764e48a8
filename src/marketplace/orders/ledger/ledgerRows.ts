import { plainText } from '#core/dialogs/plainText';
import type { Fields } from '#core/store/storeRecord';
import type { OrderResult } from '../requests/answers';

const noRows = [{ noData: true }];

interface LedgerAnswer {
  records: Fields[];
  /** The reason if the server has refused the records. */
  refusal?: string;
}

/** In both lists, the first record of the server's answer holds all rows under this name. */
export function ledgerRows([result]: OrderResult[], name: string): LedgerAnswer | undefined {
  if (!result) return { records: noRows };
  const { responseCode, message, data } = result;
  if (responseCode === 'FAIL') {
    return plainText(message ?? '') === 'Data not found'
      ? { records: noRows }
      : { records: noRows, refusal: message || 'Something went wrong.' };
  }
  if (responseCode !== 'SUCCESS') return undefined;
  const rows = (data as Record<string, Fields[] | undefined> | undefined)?.[name];
  return { records: rows?.length ? rows : noRows };
}
