import '#desktop/views/orgChart/orgView';
