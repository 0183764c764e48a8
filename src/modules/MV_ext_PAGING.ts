import '#desktop/views/list/paging/pagingGrid';
import '#desktop/views/list/panel/listViewConstants';
