import '#touch/views/form/formView';
