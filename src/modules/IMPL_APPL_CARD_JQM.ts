import '#touch/layouts/touchLayouts';
