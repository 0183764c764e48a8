import '#phone/views/calendar/calendarView';
