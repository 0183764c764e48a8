import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { browser } from './browser/browser';
import { HybridBrowserHandler } from './browser/browserHandler';
import { calendar } from './calendar/calendar';
import { HybridCalendarHandler } from './calendar/calendarHandler';
import { contacts } from './contacts/contacts';
import { HybridContactsHandler } from './contacts/contactsHandler';
import { deviceInfo } from './deviceInfo/deviceInfo';
import { HybridDeviceInfoHandler } from './deviceInfo/deviceInfoHandler';
import { fileUpload } from './fileUpload/fileUpload';
import { HybridFileUploadHandler } from './fileUpload/fileUploadHandler';
import { fingerPrint } from './fingerPrint/fingerPrint';
import { HybridFingerPrintHandler } from './fingerPrint/fingerPrintHandler';
import { listPicker } from './listPicker/listPicker';
import { HybridListPickerHandler } from './listPicker/listPickerHandler';
import { location } from './location/location';
import { DefaultLocationDetector } from './location/locationDetector';
import { network } from './network/network';
import { HybridNetworkHandler } from './network/networkHandler';
import { pushNotification } from './pushNotification/pushNotification';
import { HybridPushNotificationHandler } from './pushNotification/pushNotificationHandler';
import './pushNotification/registerPushActions';
import { scanner } from './scanner/scanner';
import { HybridScannerHandler } from './scanner/scannerHandler';
import { SMS } from './sms/sms';
import { HybridSMSHandler } from './sms/smsHandler';
import { HybridSqliteHandler, HybridWebsqlHandler } from './storage/databaseHandlers';
import { sqlite, websql } from './storage/databases';
import { local, session } from './storage/webStorage';
import { HybridLocalHandler, HybridSessionHandler } from './storage/webStorageHandlers';

const handlers = {
  HybridNetworkHandler,
  HybridCalendarHandler,
  HybridListPickerHandler,
  HybridDeviceInfoHandler,
  HybridScannerHandler,
  HybridContactsHandler,
  HybridSqliteHandler,
  HybridLocalHandler,
  HybridSessionHandler,
  HybridWebsqlHandler,
  HybridPushNotificationHandler,
  DefaultLocationDetector,
  HybridBrowserHandler,
  HybridSMSHandler,
  HybridFingerPrintHandler,
  HybridFileUploadHandler,
};

declare global {
  interface VqEnv {
    handler: typeof handlers;
  }
  var registerHandlers: () => void;
}

/**
 * Connects the facades with this phone. If a page calls this again, each facade keeps the latest
 * handler.
 */
export function registerHandlers(): void {
  LOGGER.debug('The device facades get new handlers.');
  network.setHandler(new HybridNetworkHandler());
  calendar.setHandler(new HybridCalendarHandler());
  listPicker.setHandler(new HybridListPickerHandler());
  deviceInfo.setHandler(new HybridDeviceInfoHandler());
  scanner.setHandler(new HybridScannerHandler());
  contacts.setHandler(new HybridContactsHandler());
  sqlite.setHandler(new HybridSqliteHandler());
  local.setHandler(new HybridLocalHandler());
  session.setHandler(new HybridSessionHandler());
  websql.setHandler(new HybridWebsqlHandler());
  pushNotification.setHandler(new HybridPushNotificationHandler());
  location.setGeoLocationHandler(new DefaultLocationDetector());
  browser.setHandler(new HybridBrowserHandler());
  SMS.setHandler(new HybridSMSHandler());
  fingerPrint.setHandler(new HybridFingerPrintHandler());
  fileUpload.setHandler(new HybridFileUploadHandler());
}

vq.env.handler = handlers;
globalThis.registerHandlers = registerHandlers;
