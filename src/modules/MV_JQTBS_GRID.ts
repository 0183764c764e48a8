import '#kit/lists/filters/filterState';
import '#phone/lists/shared/columnSortable';
import '#phone/lists/shared/headerDrag';
import '#phone/lists/shared/listUtility';
