// Every list needs all of this. Modules that import the same code get it in one file, which weighs less.
import '#kit/lists/filters/filterState';
import '#phone/lists/filters/listFilter';
import '#phone/lists/shared/columnSortable';
import '#phone/lists/shared/headerDrag';
import '#phone/lists/shared/listUtility';
import '#phone/views/rowTemplates/listTemplateView';
