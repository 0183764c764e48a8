import '#desktop/views/list/panel/listViewConstants';
import '#desktop/views/list/property/propertyGrid';
