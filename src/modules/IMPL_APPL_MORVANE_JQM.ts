import '#touch/layouts/touchLayouts';
import '#touch/layouts/morvane/footer';
import '#touch/layouts/morvane/masters';
