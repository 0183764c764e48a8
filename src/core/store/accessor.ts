export type Accessor<T = unknown> = (object: unknown) => T | undefined;

/** A path such as `response.value.LIST` or `rows[0]['first name']`, a plain name, or a function. */
export type Expression = string | Accessor;

const pathNames = (path: string): string[] =>
  [...path.matchAll(/\[(["'])(.*?)\1\]|[^.[\]]+/g)].map(([name, , quoted]) => quoted ?? name);

/**
 * Creates a function that reads a value from an object. If a part of the path is missing, the
 * result is undefined.
 */
export function createAccessor<T = unknown>(expression?: Expression): Accessor<T> {
  if (!expression) return () => undefined;
  if (typeof expression === 'function') return expression as Accessor<T>;
  const names = /[.[]/.test(expression) ? pathNames(expression) : [expression];
  return (object) =>
    names.reduce((value, name) => (value as Record<string, unknown> | undefined)?.[name], object) as
      | T
      | undefined;
}
