import { isArray } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { withCleanNodes } from '#kit/document/markup/cleaner';
import { fillPlaceholders } from '../../toolkit/base/setContent';

/** Decodes the character references that the server writes into texts. */
const readable = (record: object): object =>
  Object.fromEntries(Object.entries(record).map(([name, value]) => [name, htmlDecode(value)]));

/**
 * A template with placeholders in single braces, such as {NAME}. The values are texts, and a missing one is empty.
 */
export class PlaceholderTemplate {
  constructor(readonly html: string) {}

  /** Returns the markup for a record. For a list of records it repeats the template. */
  apply(data: object): string {
    const records = (isArray(data) ? data : [data]) as object[];
    return records
      .map((record) => fillPlaceholders(this.html, readable(record)).toString())
      .join('');
  }

  /**
   * Draws the records into an element, and returns false if there is nothing to draw. Only the template has markup, so its
   * fields and buttons are those of the server. As copies, they don't count as parts of a text from outside.
   */
  drawInto(place: HTMLElement, data: object): boolean {
    const records = (isArray(data) ? data : [data]) as object[];
    const texts = records.map((record) => this.apply(record));
    for (const [index, text] of texts.entries()) {
      withCleanNodes(text, (nodes) => {
        const drawn = document.importNode(nodes, true);
        // What business code gives in place of a list has no rows.
        const parts = isArray(data) ? [...drawn.children] : [];
        for (const part of parts) part.setAttribute('data-row-index', String(index));
        place.append(drawn);
      });
    }
    return texts.some(Boolean);
  }
}
