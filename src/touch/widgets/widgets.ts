// These classes show a workspace and its widgets, whatever the types of their views.
import './layout/layoutContainer';
import './layout/stack';
import './layout/widgetContainer';
import './layout/workspaceContainer';
import './multiView/multiView';
import './single/widgetInElement';
import './single/widgetInForm';
import './single/widgetInWindow';
import './portlet/portlet';
import './tools/helpPopup';
import './tools/widgetListener';
