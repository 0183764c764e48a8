import '#phone/views/empty/emptyView';
