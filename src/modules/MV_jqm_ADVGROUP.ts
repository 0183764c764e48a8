import '#touch/lists/list';
import '#touch/lists/view/listTable';
