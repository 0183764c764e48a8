import '#touch/apps/appView';
