import '#touch/layouts/morvane/morvane';
