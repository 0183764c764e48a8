// Scripts of the screens call these by their global names.
import './contextTree';
import './dates';
import '#kit/document/datePickers';
import './datePreferences';
import './downloadAttachment';
import './progressBar';
import './visualLength';
import './webView';
