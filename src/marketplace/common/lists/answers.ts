import type { ListAnswer } from '#core/store/listAnswer';
import { isEmpty } from '#core/values/kinds';

/** Templates draw nothing for no records, so an empty answer gets one that says so. */
export function setNoDataResponse({ response: { value } }: ListAnswer): void {
  if (isEmpty(value.ALL_RECORDS)) value.ALL_RECORDS = [{ noData: true }];
}
