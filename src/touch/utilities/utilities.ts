// Scripts of the screens call these by their global names.
import './contextTree';
import './dates';
import '#kit/document/calendar/datePickers';
import './datePreferences';
import './downloadAttachment';
import './formUtil';
import './progressBar';
import './visualLength';
import './webView';
