import type { RequestParams } from '#core/server/requestConfig';

/** Is one condition on a column, in the form of other makers' servers. */
export interface FilterEntry {
  field: string;
  data: object;
}

export interface QueryForm {
  /** Begins the names of the fields. */
  paramPrefix: string;
  /** All conditions go in one field, as JSON. */
  encode: boolean;
}

export function buildQuery(
  entries: FilterEntry[],
  { paramPrefix, encode }: QueryForm,
): RequestParams {
  if (encode) {
    const conditions = entries.map(({ field, data }) => ({ field, ...data }));
    return conditions.length ? { [paramPrefix]: JSON.stringify(conditions) } : {};
  }
  const named = entries.flatMap(({ field, data }, place) => [
    [`${paramPrefix}[${place}][field]`, field],
    ...Object.entries(data).map(([key, value]) => [
      `${paramPrefix}[${place}][data][${key}]`,
      value,
    ]),
  ]);
  return Object.fromEntries(named);
}

/** Removes what an earlier call of `buildQuery` has put into the fields of a request. */
export function cleanParams(fields: RequestParams, { paramPrefix, encode }: QueryForm): void {
  if (encode) delete fields[paramPrefix];
  else {
    for (const name of Object.keys(fields)) {
      const rest = name.startsWith(paramPrefix) && name.slice(paramPrefix.length);
      if (rest && /^\[\d+\]/.test(rest)) delete fields[name];
    }
  }
}
