import '#desktop/views/list/nested/advancedGroupingGrid';
import '#desktop/views/list/panel/listViewConstants';
