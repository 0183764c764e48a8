import '#touch/layouts/tabletop/tabletop';
