import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { $ } from '#kit/document/jquery';
import { drawTemplate } from '#kit/views/drawTemplate';
import { widgets } from '#workspace/widgets/widgets';
import { templateFolder } from '../../common/templateFolder';
import './eventNotes.css';

function drawNotes(markup: string): void {
  const notes = widgets.getWidget('EVENT_NOTES_APP')?.widgetObject.widgetDOM as JQuery | undefined;
  if (!notes) return;
  const content = $(notes).find('[data-item-id="portlet-main-content"]').html(markup);
  // Set as a style, the value can only be a colour.
  for (const dot of content.find('[data-color]')) {
    dot.style.backgroundColor = dot.dataset.color ?? '';
  }
}

function showNotes(_columnId: string, [record]: object[], ALL_RECORDS: object[]): void {
  drawTemplate('event_notes_template.vqtpl', { ALL_RECORDS, record }, drawNotes, templateFolder);
}

/** The app itself has the days of the first calendar, and the server those of the second. */
for (const widgetId of ['CALENDAR_APP', 'DEADLINES_APP']) {
  VWEH.registerHandler(widgetId, VWEC.CELL_CLICK, showNotes);
}
