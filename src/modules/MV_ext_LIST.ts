import '#desktop/views/list/live/liveGrid';
import '#desktop/views/list/groupedHeaders/groupHeaderGrid';
import '#desktop/views/list/groupedHeaders/groupingHeaderModel';
import '#desktop/views/list/panel/listViewConstants';
