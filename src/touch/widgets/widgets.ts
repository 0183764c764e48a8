// These classes show a workspace and its widgets, whichever views these have.
import './layout/layoutContainer';
import './layout/stack';
import './layout/widgetContainer';
import './layout/workspaceContainer';
import './multiView/multiView';
import './placed/widgetInForm';
import './placed/widgetInPlace';
import './placed/widgetInWindow';
import './portlet/portlet';
import './tools/helpPopup';
import './tools/widgetListener';
