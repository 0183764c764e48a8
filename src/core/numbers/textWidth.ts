/** A measured text takes its font from a style class or an element. */
export interface TextPlace {
  css?: string;
  element?: Element;
}

const lettering = [
  'fontFamily',
  'fontSize',
  'fontStyle',
  'fontWeight',
  'letterSpacing',
  'textTransform',
] as const;

/** Lays the text out once, out of sight, so that the widths of all its beginnings cost one layout. */
function measure<T>(
  text: string,
  { css = '', element }: TextPlace,
  read: (widthOf: (length: number) => number) => T,
): T {
  const label = document.createElement('span');
  label.className = css;
  if (element) {
    const style = getComputedStyle(element);
    for (const name of lettering) label.style[name] = style[name];
  }
  Object.assign(label.style, { position: 'absolute', visibility: 'hidden', whiteSpace: 'nowrap' });
  const content = document.createTextNode(text);
  label.append(content);
  document.body.append(label);
  const beginning = document.createRange();
  beginning.setStart(content, 0);
  try {
    return read((length) => {
      beginning.setEnd(content, length);
      return beginning.getBoundingClientRect().width;
    });
  } finally {
    label.remove();
  }
}

export const textWidth = (text: string, place: TextPlace = {}): number =>
  measure(text, place, (widthOf) => widthOf(text.length));

/** Returns the length of the longest beginning narrower than the width, up to a limit. */
export const fittingLength = (
  text: string,
  width: number,
  limit: number,
  place: TextPlace = {},
): number =>
  measure(text, place, (widthOf) => {
    let length = 0;
    while (length < limit && widthOf(length + 1) < width) length += 1;
    return length;
  });
