import '#desktop/views/treeGrid/treeGrid';
