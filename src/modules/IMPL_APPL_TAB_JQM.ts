import '#touch/layouts/tab/tab';
