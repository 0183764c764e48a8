/*
 * Loading this makes calendarLanguage return Arabic, whatever the user's language is.
 */
import arabic from 'air-datepicker/locale/ar';
import { setCalendarLanguage } from './calendarLanguage';

setCalendarLanguage(arabic);
