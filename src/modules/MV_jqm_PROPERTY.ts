import '#touch/lists/list';
import '#touch/lists/property/propertyTable';
