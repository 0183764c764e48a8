import '#kit/document/arabicCalendars';
