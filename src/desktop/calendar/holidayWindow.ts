/*
 * Loads the holidays from the server and shows them in a window with a calendar. A request decodes
 * the answer, turns its records into descriptions by date and hands these to a callback. On the
 * first load the callback builds the window, so nothing opens before an answer has come; on a
 * refresh it passes the new descriptions to the calendar that is already on show.
 */
import { decode } from '#core/values/encoding';
import { preferences } from '#metadata/preferences/preferences';
import { helpHandler } from '#workspace/utilities/helpPages';
import { request } from '../toolkit/requests/request';
import { openElementPage } from '../windows/elementPage';
import { FrameworkWindow } from '../windows/frameworkWindow';
import { type DayRecord, type Descriptions, descriptionsOf } from './describedCalendar';
import { HolidayCalendar } from './holidayCalendar';

declare global {
  /** The calendar that was opened last. */
  var homeCalendar: HolidayCalendar | undefined;
}

interface HolidayAnswer {
  HOLIDAY_LIST?: DayRecord[] | '';
}

/** The page that prints the calendar finds it by this id. */
const calendarId = 'holiDayGridId';

/** Requests the holidays. The page itself tells the user of a failure. */
function requestHolidays(take: (dates: Descriptions) => void, signal?: AbortSignal): void {
  request({
    params: {
      PAGE_CODE_TYPE: 'HOLIDAY_LIST_VIEW',
      INPUT_ACTION: 'INIT_ACTION',
      INPUT_FUNCTION_CODE: 'HDLIST',
      INPUT_PRODUCT: 'VARNEL',
      INPUT_SUB_PRODUCT: 'VARNEL',
      PRODUCT_NAME: 'VARNEL',
      INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    },
    signal,
    success({ responseText }) {
      // The list may come as an empty string or be left out. Both count as no holidays, since an
      // empty string has no `map` for `descriptionsOf` to call.
      const { HOLIDAY_LIST }: HolidayAnswer = decode(responseText);
      take(descriptionsOf(HOLIDAY_LIST || []));
    },
  });
}

function openWindow(dates: Descriptions): void {
  const calendar = new HolidayCalendar({ id: calendarId, dates });
  globalThis.homeCalendar = calendar;
  const window = new FrameworkWindow({
    id: 'holidaydataWindowId',
    title: 'WINDOW_TITLE_HOLIDAY_CALENDAR',
    toolButtons: ['refresh', 'pprint', 'close', 'help'],
    width: 350,
    minHeight: 210,
    collapsible: true,
    modal: false,
    items: [calendar],
    // The new descriptions replace the old ones as a whole, so a day that the answer no longer
    // names loses its description. The request carries the calendar's signal, which the first load
    // can't do, as there is no calendar yet.
    refreshHandler: () => requestHolidays((fresh) => calendar.showDates(fresh), calendar.signal),
    pprintHandler: () =>
      openElementPage({
        page: 'PrintConfirm.jsp',
        elementId: calendarId,
        windowName: 'print',
        bounds: 'top=60,left=100,width=750,height=650',
      }),
    helpHandler: () => void helpHandler('Holiday_List_Help.htm'),
  });
  window.show();
}

/** Loads the user's holidays, and shows them in a window. */
export const openHolidays = (): void => requestHolidays(openWindow);
