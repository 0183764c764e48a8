import '#metadata/viewBase';
import '#kit/viewBase';
import '#desktop/toolkit/toolkit';
