import '#desktop/notes/notesForm';
