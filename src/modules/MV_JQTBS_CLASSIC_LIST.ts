import './MV_JQTBS_GRID';
import '#phone/lists/classic/listView';
