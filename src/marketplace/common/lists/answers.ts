import { type ListAnswer, listValueIn } from '#core/store/listAnswer';
import { isEmpty } from '#core/values/kinds';

/** Templates draw nothing without records, so an empty answer gets a record that says so. */
export function setNoDataResponse(answer: ListAnswer): void {
  const value = listValueIn(answer);
  if (isEmpty(value.ALL_RECORDS)) value.ALL_RECORDS = [{ noData: true }];
}
