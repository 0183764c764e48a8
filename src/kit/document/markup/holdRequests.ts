import { canAct, mayLoad } from './messageParts';

/** The attributes from which an element loads something, and what tells whether that could act. */
const attributes: Record<string, (value: string) => boolean> = {
  src: canAct,
  poster: canAct,
  background: canAct,
  srcset: () => true,
  style: mayLoad,
};

const heldName = (name: string) => `data-held-${name}`;

function rename(element: Element, from: string, to: string): void {
  const value = element.getAttribute(from);
  if (value === null) return;
  element.removeAttribute(from);
  element.setAttribute(to, value);
}

/**
 * An editor shows what others have written, and gives it back as it was. So it keeps the addresses that could act in the
 * user's name, but where the browser doesn't follow them.
 */
export function holdRequests(text: ParentNode): void {
  for (const [name, acts] of Object.entries(attributes)) {
    for (const element of text.querySelectorAll(`[${name}]`)) {
      if (acts(element.getAttribute(name) ?? '')) rename(element, name, heldName(name));
    }
  }
}

/** Undoes this in a text that is not on the page. */
export function releaseRequests(text: ParentNode): void {
  for (const name of Object.keys(attributes)) {
    for (const element of text.querySelectorAll(`[${heldName(name)}]`)) {
      rename(element, heldName(name), name);
    }
  }
}
