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

VWEH.registerHandler('CALENDAR_APP', VWEC.CELL_CLICK, showNotes);
