// The list leads to these screens, and looks like them.
await new Promise((resolve) => {
  WUXDOWNLOADMGR.requestScripts(['WSPACE_CONSIGNEE_CONSUMABLE_IDENTITY_WS'], resolve);
});
