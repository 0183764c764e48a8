import '#touch/views/orgChart/orgView';
