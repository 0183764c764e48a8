/** Shows the workspaces as tabs, and the closed apps in a dock below them. */
class TabsWithDock {
  headerConfig = { enabled: true, component: 'tabheader', position: 'fixed' };
  footerConfig = { enabled: true, component: 'excardfooter', position: 'fixed' };
  landingPage = { enabled: false };
  appDockEnabled = true;
}

VLCR.registerCmp({ CONFIG: 'APPLICATION_LAYOUT', LAYOUT: 'TAB_DOCK' }, TabsWithDock);
