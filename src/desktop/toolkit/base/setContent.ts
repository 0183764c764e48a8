import { needs } from '#core/needs';
import { isString } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { contentMarkup } from '#kit/document/markup/cleanMarkup';
import { engine } from '#workspace/templates/engine';

/** The class by which the template engine knows markup of our own. */
export type SafeMarkup = InstanceType<typeof engine.SafeString>;

export type Content = string | number | Node | SafeMarkup | null | undefined;

function write(element: Element, value: Content, writeText: (text: string) => void): void {
  const node = value instanceof Node ? value : null;
  // Tell the kit that the earlier content has gone, since some of its code works on that.
  for (const child of [...element.children]) if (!child.contains(node)) needs.removeElement(child);
  if (node) element.replaceChildren(node);
  else if (value instanceof engine.SafeString) element.innerHTML = value.toString();
  else writeText(String(value ?? ''));
}

/** Writes content. A text is markup from outside, so it is cleaned. */
export const setContent = (element: Element, value: Content): void =>
  write(element, value, (text) => {
    element.innerHTML = contentMarkup(text);
  });

/** Writes a text, such as a title, a label or an entry. */
export const setText = (element: Element, value: Content): void =>
  write(element, value, (text) => {
    element.textContent = text;
  });

/** Fills placeholders such as {NAME} or {0} in our own markup. The values are texts, and a missing one is empty. */
export function fillPlaceholders(markup: string, values: object = {}): SafeMarkup {
  const filled = markup.replace(/\{(\w+)\}/g, (_, name: string) =>
    htmlEncode((values as Record<string, unknown>)[name] ?? ''),
  );
  return new engine.SafeString(filled);
}

/** A template is markup with placeholders, or a function that draws. */
export type ContentTemplate = string | ((data: object) => Content);

export const drawContent = (template: ContentTemplate, data: object = {}): Content =>
  isString(template) ? fillPlaceholders(template, data) : template(data);
