import '#desktop/views/calendar/calendarView';
