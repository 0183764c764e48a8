import '#phone/lists/shared/listContext';
import '#phone/lists/shared/contextMenuRenderer';
