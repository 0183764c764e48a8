import '#touch/views/group/group';
