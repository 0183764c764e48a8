const tag = /<(\/?)([a-z][^\s/>]*)(?:"[^"]*"|'[^']*'|[^'">])*>/;

/** A character reference counts as one character, and so does a letter with its combining marks. */
const character = /&#?\w+;|[\s\S]\p{M}*/u;

const tokens = new RegExp(`${tag.source}|${character.source}`, 'giu');

const withoutEndTag = ['br', 'hr', 'img', 'wbr'];

/**
 * Cuts markup after so many visible characters, adds "..." and closes the open elements. Markup
 * that fits is returned as it is. The result is as unsafe as the input, and must be cleaned.
 */
export function cutMarkup(markup: string, count: number): string {
  const open: string[] = [];
  let seen = 0;
  let kept = { end: 0, endTags: '' };
  for (const { 0: token, 1: isEndTag, 2: name, index } of markup.matchAll(tokens)) {
    if (isEndTag) open.shift();
    else if (name) {
      if (!withoutEndTag.includes(name.toLowerCase())) open.unshift(`</${name}>`);
    } else if (seen === count) return `${markup.slice(0, kept.end)}...${kept.endTags}`;
    else {
      seen += 1;
      kept = { end: index + token.length, endTags: open.join('') };
    }
  }
  return markup;
}
