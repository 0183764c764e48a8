import { type Amount, amount, flag, type Switch, unset } from './settingHolder';

export type MapKind = 'roadmap' | 'terrain' | 'satellite' | 'hybrid';

/**
 * The address of the map tiles for each kind of map, with {z}, {x} and {y} as placeholders. A string is the address
 * of the road map.
 */
export type MapTiles = Partial<Record<MapKind, string>> | string;

/** The installation's settings by getter. The defaults apply until the server's values arrive. */
export const systemSettings = {
  getFramework: unset<string>(),
  getDevice: unset<string>(),
  getChannel: unset<string>(),
  isHybrid: flag(false),
  isBackwardCompatibilityEnabled: false,
  isSimulationModeOperation: unset<Switch>(),

  isNeedEncryption: false,
  getCSRFKeyName: '_asywnmb',
  getCSRFUniqueId: unset<string>(),
  isRequestIdLogged: flag(false),

  // These times are in milliseconds, whatever their names say.
  getAjaxRequestTimeOutPeriod: unset<Amount>(),
  getIdleSessionTimeoutInSeconds: unset<Amount>(),
  getMaxInactiveInterval: unset<Amount>(),
  getSESSION_TIMEOUT_INTERVAL: unset<Amount>(),

  getSESSION_TIMEOUT_URL: unset<string>(),
  getInvalidateSessionOnBrowserClose: 'N',
  isAlertViaPiggyBack: unset<Switch>(),

  getPageSizeForPagination: unset<Amount>(),
  getDefaultPagesizeForMobile: amount(5),
  getLiveGridNearLimit: unset<Amount>(),
  getResponsiveGridInd: flag(false),
  getResponsiveGridPercent: unset<Amount>(),
  isKeyNavEnabled: flag(false),

  getDefaultBankCCY: unset<string>(),
  getDEFAULT_BANKRATECARD: unset<string>(),
  getRATE_MAX_PRECISION: unset<Amount>(),

  getToolsAsLinearFlag: flag(false),
  getEnableWidgetDataShrinkFlag: flag(false),
  getDefaultWidgetMaxHeight: unset<Amount>(),
  getDefaultWidgetMinHeight: unset<Amount>(),
  getDesignVarnelInd: unset<Switch>(),
  getRedesignVarnelInd: unset<Switch>(),
  getWorkspaceMenuRenderType: unset<string>(),
  getWindowFullScreenInd: unset<Switch>(),
  isNavigationEnabled: flag(true),

  getHomePageURI: unset<string>(),
  getGoogleLoaderUri: unset<string>(),
  getMapTilesUri: unset<MapTiles>(),
  getPreloadResources: unset<string>(),
  getInfoRepFWArchivedPath: unset<string>(),
  getPUBLISHED_REP_ARCHIEVED_PATH: unset<string>(),
  getcopyRightMsg: unset<string>(),
  getBUILD_TIME_STAMP: unset<string>(),

  getWDK_ENABLED: unset<Switch>(),
  getonDemandJSRequired: unset<Switch>(),
  getonDemandCompressPath: unset<string>(),
  getjsCompressReq: flag(false),
  getcontexMsgEnabled: flag(false),
  getsyncEnabled: flag(false),
  gethybridAppInitiliazingData: [] as unknown[],
};
