import '#touch/views/empty/emptyView';
