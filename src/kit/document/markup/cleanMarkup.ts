import { plainText } from '#core/dialogs/plainText';
import { htmlEncode } from '#core/values/texts';
import { withCleanNodes, withMessageNodes } from './cleaner';
import { elementWithId } from './controls';

const boxTag = 'vq-markup';
const blocks = 'div, p, table, ul, ol, dl, pre, blockquote, hr, h1, h2, h3, h4, h5, h6';

/** Paint containment also confines `position: fixed`. It has no effect on a plain inline box. */
const inlineBox = 'contain: paint; display: inline-block; max-width: 100%';
const blockBox = 'contain: paint; display: block; overflow-x: auto';

/**
 * A text that used one of the page's ids could receive what the app draws there, or press a control
 * with a label.
 */
function dropPageIds(nodes: DocumentFragment): void {
  for (const element of nodes.querySelectorAll('[id]')) {
    const namesake = elementWithId(element.id);
    if (namesake && !namesake.closest(boxTag)) element.removeAttribute('id');
  }
  for (const label of nodes.querySelectorAll('label')) {
    if (!nodes.getElementById(label.htmlFor)) label.removeAttribute('for');
  }
}

/** The class is defined on first use, because this file is also imported where there is no page. */
function defineBox(): void {
  class MarkupBox extends HTMLElement {
    private isStarted = false;

    /** A box that is moved on the page keeps its nodes, and so what the user has typed there. */
    connectedCallback(): void {
      if (this.isStarted) return;
      this.isStarted = true;
      const clean = 'isContent' in this.dataset ? withCleanNodes : withMessageNodes;
      clean(this.dataset.source ?? '', (nodes) => {
        dropPageIds(nodes);
        this.style.cssText = nodes.querySelector(blocks) ? blockBox : inlineBox;
        this.replaceChildren(nodes);
      });
    }
  }
  customElements.define(boxTag, MarkupBox);
}

/**
 * The result has neither quotes nor spaces, so it fits into an attribute with or without quotes.
 */
const asAttributeValue = (text: string): string =>
  htmlEncode(text).replace(/\s/g, (space) => `&#${space.charCodeAt(0)};`);

/**
 * Returns markup that is safe to draw for a message or another text from outside. It is a box that fills itself with
 * the cleaned text once it is on the page. Until the cleaner has loaded, it shows the plain words.
 * The text is in an attribute of the box. Between the tags it could break out: the parser ends a
 * surrounding `<p>` at the text's first `<div>`, and the box with it. The attribute has no quotes,
 * because a template of the server may write the whole box into an attribute of its own.
 */
export const cleanMarkup = (text: string): string => boxFor(text);

/** Does the same for the content of a widget or a form, which may have sound, films and backgrounds. */
export const contentMarkup = (text: string): string => boxFor(text, ' data-is-content');

function boxFor(text: string, mark = ''): string {
  // The rows of a list need many texts, and few of those have a tag.
  if (!/</.test(text)) return text;
  if (!customElements.get(boxTag)) defineBox();
  const words = htmlEncode(plainText(text));
  return `<${boxTag}${mark} data-source=${asAttributeValue(text)}>${words}</${boxTag}>`;
}
