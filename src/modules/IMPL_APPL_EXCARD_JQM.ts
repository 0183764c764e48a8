import '#touch/layouts/excard/excard';
