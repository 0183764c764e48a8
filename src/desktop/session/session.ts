// These files register listeners for the app's requests, its workspaces and the end of the page.
import './alerts/workspaceReady';
import './closeEvent';
import './frameworkRequests';
import './toolkitRequests';
