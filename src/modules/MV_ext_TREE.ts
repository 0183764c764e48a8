import '#desktop/views/tree/treePanel';
