import { DocumentLayer } from '#kit/document/elements/layer';

/** Creates an element with its attributes and children. */
export function element(
  eleType: string,
  attributes: Record<string, unknown>,
  ...children: (Element | string)[]
): HTMLElement {
  const made = new DocumentLayer({ eleType, ...attributes }).getLayer();
  made.append(...children);
  return made;
}

export const fullWidth = 'col-xs-12 col-sm-12 col-md-12 col-lg-12';

/** On a phone in portrait format, the columns are below each other. */
export const widthOf = (cells = 12): string =>
  `col-xs-12 col-sm-${cells} col-md-${cells} col-lg-${cells}`;
