import '#phone/views/tree/treeView';
