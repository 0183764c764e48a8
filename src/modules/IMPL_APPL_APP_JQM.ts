import '#touch/layouts/app/app';
