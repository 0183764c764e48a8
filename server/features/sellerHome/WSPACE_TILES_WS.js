// The dashboard's module brings the styles of the tiles.
WUXDOWNLOADMGR.requestScripts('WSPACE_NEW_SELLER_DASHBOARD', () => {});
