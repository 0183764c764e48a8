import { LOGGER } from '#core/log/logger';
import type { PinnedRequests } from '#core/needs';
import type { Fail } from '#core/server/attempt';
import { showAboutPage } from '../logFile/aboutPage';
import { VQM_LOG_CONSTANTS } from '../logFile/logCodes';
import { deleteLogFile, loadVarnelFileLogObj, logToFile, readLogFile } from '../logFile/logFile';
import '../requests/ajaxRequest';
import { sendSecureHttpRequest } from '../requests/pinnedRequests';
import { configuration, isSHA1, isSHA256, validateAppConfiguration } from './configurationCheck';
import * as address from './serverAddress';
import * as settings from './settings';
import { overrideFWTemplatePath } from './templatePath';

type KeyRequests = typeof import('../requests/keyRequests');
type SupportMail = typeof import('../logFile/supportMail');

/** Few users ever write to the support staff, so the code for that loads only then. */
const withSupportMail = (run: (mail: SupportMail) => void): void => {
  import('../logFile/supportMail').then(run).catch(LOGGER.error);
};

/** Many servers don't encrypt, and need no keys. */
const withKeyRequests = (failure: Fail, run: (requests: KeyRequests) => void): void => {
  import('../requests/keyRequests').then(run, ({ message }) => failure(message));
};

/** The operations of the app on the phone, for server scripts and older screens. */
export class VarnelHybridUtil implements PinnedRequests {
  loadDetailsFromXML = settings.loadDetailsFromXML;
  getControllerServlet = settings.getControllerServlet;
  getMetaDataServlet = settings.getMetaDataServlet;
  getHybridAjaxInd = settings.getHybridAjaxInd;
  getCertficateFingerprint = settings.getCertficateFingerprint;
  getSupportMailId = settings.getSupportMailId;
  getContextPath = settings.getContextPath;
  getQevUrl = settings.getQevUrl;

  getLocation = address.getLocation;
  getServerProtocol = address.getServerProtocol;
  getServerIp = address.getServerIp;
  getServerPort = address.getServerPort;
  getServerPath = address.getServerPath;

  isSHA1 = isSHA1;
  isSHA256 = isSHA256;
  validateAppConfiguration = validateAppConfiguration;

  sendSecureHttpRequest = sendSecureHttpRequest;
  getHybridPublicKey: KeyRequests['getHybridPublicKey'] = (failure, callback) =>
    withKeyRequests(failure, (requests) => requests.getHybridPublicKey(failure, callback));
  hybridSetKey: KeyRequests['hybridSetKey'] = (key, checkValue, failure, callback) =>
    withKeyRequests(failure, (requests) =>
      requests.hybridSetKey(key, checkValue, failure, callback),
    );

  VQM_LOG_CONSTANTS = VQM_LOG_CONSTANTS;
  loadVarnelFileLogObj = loadVarnelFileLogObj;
  logToFile = logToFile;
  readLogFile = readLogFile;
  deleteLogFile = deleteLogFile;
  sendLogs: SupportMail['sendLogs'] = (done) => withSupportMail((mail) => mail.sendLogs(done));
  getAppInfoAsString: SupportMail['getAppInfoAsString'] = (callback) =>
    withSupportMail((mail) => mail.getAppInfoAsString(callback));
  showAboutPage = showAboutPage;

  constructor() {
    settings.ensureSettings();
    this.loadVarnelFileLogObj();
  }

  /** The reason why `validateAppConfiguration` has returned false. */
  get appValidationError(): string {
    return configuration.appValidationError;
  }
}

overrideFWTemplatePath();
Object.assign(globalThis, { VarnelHybridUtil });
