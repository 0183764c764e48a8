import '#phone/lists/classic/listView';
