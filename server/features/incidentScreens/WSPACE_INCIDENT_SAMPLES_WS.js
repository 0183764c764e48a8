// The screens of incidents bring their styles with their own workspaces.
await new Promise((resolve) => {
  WUXDOWNLOADMGR.requestScripts(['WSPACE_INCIDENT_WS', 'WSPACE_INCIDENT_PRODUCT_WS'], resolve);
});
