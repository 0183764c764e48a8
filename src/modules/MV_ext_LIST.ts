import '#desktop/views/list/live/liveGrid';
import '#desktop/views/list/panel/listViewConstants';
