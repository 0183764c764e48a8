import '#touch/layouts/menu/menu';
