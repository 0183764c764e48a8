import '#touch/views/simpleList/simpleList';
