// Imports all facades, for the module that contains them. They load without a phone, and even
// without a page.
import './browser/browser';
import './calendar/calendar';
import './contacts/contacts';
import './deviceInfo/deviceInfo';
import './fileUpload/fileUpload';
import './fingerPrint/fingerPrint';
import './listPicker/listPicker';
import './location/location';
import './network/network';
import './pushNotification/pushNotification';
import './scanner/scanner';
import './sms/sms';
import './storage/databases';
import './storage/webStorage';
