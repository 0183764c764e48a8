import '#metadata/viewBase';
import '#kit/viewBase';
import '#desktop/addTabButton/addTabButton';
import '#desktop/itemSelector/itemSelector';
import '#desktop/multiSelect/multiSelect';
import '#desktop/multiSlider/multiSliderField';
import '#desktop/toolkit/toolkit';
