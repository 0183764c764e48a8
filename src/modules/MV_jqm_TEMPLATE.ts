import '#touch/views/template/templateView';
