/** Sets, replaces or removes the tip that an element shows on pointing and on focus. */
export function setTip(element: HTMLElement, text?: string, className?: string): void {
  const attributes = {
    'data-toggle': text ? 'tooltip' : undefined,
    'data-original-title': text,
    'data-tip-class': text ? className : undefined,
  };
  for (const [name, value] of Object.entries(attributes)) {
    if (value) element.setAttribute(name, value);
    else element.removeAttribute(name);
  }
}
