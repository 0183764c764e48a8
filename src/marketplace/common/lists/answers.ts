import { isEmpty } from '#core/values/kinds';

/** The answer to a list's request. */
export interface ListAnswer {
  response: { value: { ALL_RECORDS?: Record<string, unknown>[] } };
}

/** Templates draw nothing for no records, so an empty answer gets one that says so. */
export function setNoDataResponse({ response: { value } }: ListAnswer): void {
  if (isEmpty(value.ALL_RECORDS)) value.ALL_RECORDS = [{ noData: true }];
}
