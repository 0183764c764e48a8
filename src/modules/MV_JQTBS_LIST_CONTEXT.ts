import '#kit/menus/listContext';
import '#phone/lists/shared/contextMenuRenderer';
