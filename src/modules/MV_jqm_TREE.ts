import '#touch/views/tree/treeView';
