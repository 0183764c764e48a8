import '#kit/document/calendar/arabicCalendars';
