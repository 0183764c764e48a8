import '#desktop/savedViews/dialog/widgetPreference';
