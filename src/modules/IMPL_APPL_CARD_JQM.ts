import '#touch/layouts/card/card';
