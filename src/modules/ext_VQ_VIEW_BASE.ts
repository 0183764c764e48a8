import '#metadata/viewBase';
import '#kit/viewBase';
import '#desktop/addTabButton/addTabButton';
import '#desktop/toolkit/toolkit';
