import '#desktop/views/list/groupedHeaders/groupHeaderGrid';
import '#desktop/views/list/groupedHeaders/groupingHeaderModel';
import '#desktop/views/list/panel/listViewConstants';
import '#desktop/views/list/property/propertyGrid';
