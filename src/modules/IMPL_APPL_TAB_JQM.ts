import '#touch/layouts/touchLayouts';
import '#touch/layouts/tab/tabHeader';
