import '#desktop/olderForms/base/formPanel';
