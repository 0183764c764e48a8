import type { RequestParams } from '#core/server/requestConfig';

/** A condition on one column, in the format that servers of other makers expect. */
export interface FilterEntry {
  field: string;
  data: object;
}

export interface QueryForm {
  /** The beginning of the fields' names. */
  paramPrefix: string;
  /** True if one field has all conditions as JSON. */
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
  const named = entries.flatMap(({ field, data }, index) => [
    [`${paramPrefix}[${index}][field]`, field],
    ...Object.entries(data).map(([key, value]) => [
      `${paramPrefix}[${index}][data][${key}]`,
      value,
    ]),
  ]);
  return Object.fromEntries(named);
}

/** Removes the fields of an earlier call of `buildQuery` from a request. */
export function cleanParams(fields: RequestParams, { paramPrefix, encode }: QueryForm): void {
  if (encode) delete fields[paramPrefix];
  else {
    for (const name of Object.keys(fields)) {
      const rest = name.startsWith(paramPrefix) && name.slice(paramPrefix.length);
      if (rest && /^\[\d+\]/.test(rest)) delete fields[name];
    }
  }
}
