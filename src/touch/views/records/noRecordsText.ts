import { element } from '#kit/document/element';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { noDataText } from '#kit/views/viewTexts';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

/** Makes the text that stands in place of a plain list without records. */
export function noRecordsText(view: ViewMetadata): HTMLElement {
  const text = element('span');
  text.innerHTML = cleanMarkup(noDataText(view));
  return text;
}
