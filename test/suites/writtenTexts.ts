/** The servers write markup into the texts of bundles, with references for the characters that are none. */
const written = (key: string) => `${key} &amp; <b>co</b>, &lt;b&gt; isn't`;
const meant = (key: string) => `${key} & co, <b> isn't`;

/** Returns such a text for each key of a bundle. Each begins with its key. */
export const writtenTexts = (keys: string[]) =>
  Object.fromEntries(keys.map((key) => [key, written(key)]));

export const allAsMeant = (keys: string[]) =>
  Object.fromEntries(keys.map((key) => [key, 'as meant']));

/** Returns all that users read or hear on the page. A journey runs this in its browser, so it uses nothing else. */
export function readPage(): string[] {
  const attributes = ['aria-label', 'title', 'placeholder', 'alt', 'data-original-title'];
  return [...document.body.querySelectorAll('*:not(script, style)')].flatMap((element) => [
    element.textContent,
    element instanceof HTMLInputElement ? element.value : '',
    ...attributes.map((name) => element.getAttribute(name) ?? ''),
  ]);
}

/** Says of each key how the page shows its text: "as meant", or what else stands there. */
export function judgeTexts(page: string[], keys: string[]): Record<string, string> {
  const texts = page.toSorted((first, second) => first.length - second.length);
  const verdict = (key: string) => {
    const found = texts.filter((text) => text.includes(`${key} &`) && text.includes("isn't"));
    const fault = found.find((text) => !text.includes(meant(key)));
    return fault ?? (found.length > 0 ? 'as meant' : 'not there');
  };
  return Object.fromEntries(keys.map((key) => [key, verdict(key)]));
}
