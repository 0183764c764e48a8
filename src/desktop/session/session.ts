// These listen to the app's requests, to its workspaces and to the closing of the page.
import './alerts/workspaceReady';
import './closeEvent';
import './frameworkRequests';
import './toolkitRequests';
