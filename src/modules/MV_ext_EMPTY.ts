import '#desktop/views/empty/emptyView';
