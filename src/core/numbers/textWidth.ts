/** The style class or the element whose font a measured text has. */
export interface FontSource {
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

/** Lays out the text only once, invisibly, to read the widths of all its beginnings. */
function measure<T>(
  text: string,
  { css = '', element }: FontSource,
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

export const textWidth = (text: string, font: FontSource = {}): number =>
  measure(text, font, (widthOf) => widthOf(text.length));

/** Returns the length of the longest beginning that is narrower than the width, up to a limit. */
export const fittingLength = (
  text: string,
  width: number,
  limit: number,
  font: FontSource = {},
): number =>
  measure(text, font, (widthOf) => {
    let length = 0;
    while (length < limit && widthOf(length + 1) < width) length += 1;
    return length;
  });
