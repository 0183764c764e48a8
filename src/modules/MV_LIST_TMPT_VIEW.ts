import './MV_JQTBS_GRID';
