import '#desktop/savedViews/dialog/widgetPreference';
import '#desktop/savedViews/preferences/widgetPreferences';
