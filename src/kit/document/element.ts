type Attributes = Record<string, string | number | boolean | undefined>;

/** Makes an element with these attributes and children. A child that is a string becomes text, never markup. */
export function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  attributes: Attributes = {},
  ...children: (Node | string)[]
): HTMLElementTagNameMap[Tag] {
  const made = document.createElement(tag);
  for (const [name, value] of Object.entries(attributes)) {
    if (value === true) made.setAttribute(name, name);
    else if (value !== undefined && value !== false) made.setAttribute(name, String(value));
  }
  if (children.length) made.append(...children);
  return made;
}
