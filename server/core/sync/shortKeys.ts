/** The short keys of a form's properties. The app also reads a property under its full name. */
const shortKeys = new Map([
  ['additionalData', 'a3'],
  ['addDataDrivenItems', 'a4'],
  ['bundleKey', 'b1'],
  ['displayNmKey', 'd1'],
  ['editableInd', 'e1'],
  ['formId', 'f1'],
  ['formTitle', 'f3'],
  ['itemId', 'i2'],
  ['itemType', 'i3'],
  ['rawKey', 'r7'],
  ['rawValue', 'r8'],
  ['visibleInd', 'v2'],
]);

/** Returns a copy in which the properties at every depth have their short keys. */
export function withShortKeys(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withShortKeys);
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, inner]) => [
      shortKeys.get(name) ?? name,
      withShortKeys(inner),
    ]),
  );
}
