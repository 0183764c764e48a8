import '#phone/lists/paging/pagingGridView';
