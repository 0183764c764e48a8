// All of them, for the module that carries them: they load without a phone, and without a page.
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
