import '#desktop/views/list/group/groupGrid';
import '#desktop/views/list/panel/listViewConstants';
