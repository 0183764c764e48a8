import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { $ } from '#kit/document/jquery';
import { drawTemplate } from '#kit/views/drawTemplate';
import { widgets } from '#workspace/widgets/widgets';
import { templateFolder } from '../../common/templateFolder';
import './eventNotes.css';

const notesId = 'EVENT_NOTES_APP';

/** The notes of the day that the user has chosen, by the element that shows them. */
const shownNotes = new WeakMap<HTMLElement, string>();

function fill(content: HTMLElement, markup: string): void {
  // Set as a style, the value can only be a colour.
  for (const dot of $(content).html(markup).find('[data-color]')) {
    dot.style.backgroundColor = dot.dataset.color ?? '';
  }
}

function drawNotes(markup: string): void {
  const notes = widgets.getWidget(notesId)?.widgetObject.widgetDOM as JQuery | undefined;
  const [content] = notes ? $(notes).find('[data-item-id="portlet-main-content"]') : [];
  if (!content) return;
  shownNotes.set(content, markup);
  fill(content, markup);
}

/** On a slow line the widget may draw itself after the user has tapped a day. */
function keepNotes({ elem }: { elem: HTMLElement }): void {
  const markup = shownNotes.get(elem);
  if (markup) fill(elem, markup);
}

function showNotes(_columnId: string, [record]: object[], ALL_RECORDS: object[]): void {
  drawTemplate('event_notes_template.vqtpl', { ALL_RECORDS, record }, drawNotes, templateFolder);
}

/** The app itself has the days of the first calendar, and the server those of the second. */
for (const widgetId of ['CALENDAR_APP', 'DEADLINES_APP']) {
  VWEH.registerHandler(widgetId, VWEC.CELL_CLICK, showNotes);
}
VWEH.registerHandler(notesId, VWEC.AFTER_TEMPLATE_LOAD, keepNotes);
