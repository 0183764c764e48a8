import '#desktop/views/form/formView';
