import '#desktop/views/list/paging/pagingGrid';
import '#desktop/views/list/groupedHeaders/groupHeaderGrid';
import '#desktop/views/list/groupedHeaders/groupingHeaderModel';
import '#desktop/views/list/panel/listViewConstants';
