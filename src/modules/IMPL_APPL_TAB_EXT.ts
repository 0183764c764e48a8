import '#desktop/heads/tab/tab';
