// These classes show the widgets of a layout, whatever the types of their views.
import '../layouts/childWidgetContainer';
import '../layouts/stack';
import '../layouts/twoColumn';
import '../layouts/widgetContainer';
import './app/widgetApp';
import './children/cards';
import './children/tabs';
import './dataTypes/dataTypes';
import './wrapper/widgetWrapper';
