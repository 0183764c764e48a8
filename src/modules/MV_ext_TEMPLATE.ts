import '#desktop/views/template/templateView';
