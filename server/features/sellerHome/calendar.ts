import { inlineTemplate, widget } from '../../builders/widgets';

const hint = '<p class="zav-tile__empty">{{getBundleValue "fulfilment" "TAP_A_DAY"}}</p>';

/** The app already has the calendar's days, and draws the notes when the user taps one. */
export const calendarTiles = [
  widget('CALENDAR_APP', 'CALENDAR', { view: { VIEW_DISPLAY_NM: 'LBL_CALENDAR_APP' } }),
  widget('EVENT_NOTES_APP', 'TEMPLATE', {
    view: {
      VIEW_DISPLAY_NM: 'LBL_EVENT_NOTES_APP',
      TEMPLATE_CONFIG: inlineTemplate(`<div class="zav-tile">${hint}</div>`),
    },
  }),
];
