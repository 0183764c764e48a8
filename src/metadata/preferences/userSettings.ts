import type { AmountFormat, DateFormat } from '#core/needs';
import { type Amount, amount, flag, type Switch, unset } from './settingHolder';

/** The user's preferences by getter. The defaults apply until the server's values arrive. */
export const userSettings = {
  getLayout: unset<string>(),
  getCurrentTheme: unset<string>(),
  getFontSize: unset<string>(),
  getHEADER: flag(true),
  getFOOTER: flag(true),
  getSTART_UP_WORKSPACE: unset<string>(),
  getCORP_LOGO_CHECK: unset<Switch>(),

  getPrimaryLang: unset<string>(),
  getSECONDARY_LANG: unset<string>(),
  getENABLE_SECONDARY_LANG: unset<Switch>(),
  isLangDirectionRTL: flag(false),
  getisRTL: unset<Switch>(),

  getAmountFormat: 'USA',
  getAmountFormatJson: {} as AmountFormat & { allowPositiveOnly?: string },
  getDateFormat: 'dd/MM/yyyy',
  getDateFormatJson: {} as DateFormat,
  getTimeFormat: 'h:i:s a',
  getTimeZone: unset<string>(),
  getTimeZoneOffset: unset<string>(),
  getServerTimeZoneOffset: unset<string>(),
  getWeekEndList: unset<string>(),

  getRateCard: unset<string>(),
  getEquivalentCurrency: unset<string>(),
  getRatecardCurrencies: unset<string[]>(),

  getAppDrag: flag(false),
  getLayoutResize: flag(false),
  getGoogleMapZoom: unset<Amount>(),
  getLaunchLookupWithOneRecord: flag(false),
  getStandardNoteReq: unset<Switch>(),
  getStrExcardLayoutFooterType: unset<string>(),
  getformContainerRenderer: unset<string>(),
  getmenuRenderer: unset<string>(),
  getApplicationMenuRenderer: unset<string>(),
  getPostiveBtnAlign: unset<string>(),
  getNegativeBtnAlign: unset<string>(),
  getActionButtonOrder: unset<string>(),

  getDefaultRecsPerPage: amount(10),
  getDefaultPagesPerPage: amount(5),
  getDATE_COLUMN_ALIGNMENT: unset<string>(),
  getAMOUNT_COLUMN_ALIGNMENT: unset<string>(),
  getDATE_TIME_COLUMN_ALIGNMENT: unset<string>(),
  getNegativeSignInAmountColumn: flag(true),

  // In pixels.
  getGridHeaderHeight: amount(22),
  getGridCellHeight: amount(21),
  getLINE_HEIGHT: amount(13),
  getMULTISELECT_ROWHEIGHT: amount(20),
  getIconPanelwidth: amount(30),
  getTitleHeight: amount(20),
  getTextAreaRowHeight: unset<Amount>(),
  getDefaultLabelWidth: unset<Amount>(),
  getWorkspaceHeaderHeight: amount(60),
  getWorkspaceFooterHeight: amount(30),
  getAverageFontWidth: amount(6.23),
  getLabelCharWidth: amount(6),

  // In megabytes.
  getMaximumFileSize: amount(10),

  getLastLoginDateTime: unset<string>(),
  getLoggedInUserName: unset<string>(),
  getLoginMode: unset<string>(),
  getinvalidSessBrowserClose: 'N',

  getTemplatesPath: unset<string>(),
  getIMPL_TEMPLATE_PATH: unset<string>(),
  getLoadCompiledTemplate: flag(false),
  getloginServletPath: unset<string>(),
  getUPLOAD_SERVLET_PATH: unset<string>(),
  getpictureUploadServletPath: unset<string>(),
  getexportServletPath: unset<string>(),
  getunderConstructionPage: unset<string>(),
  getJQTBS_PRINT_PATH: unset<string>(),

  getENABLE_QUERY_GENERATOR: unset<Switch>(),
  getDATABASE_VENDOR: unset<string>(),
};
