import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import './addresses/addressWindow';
import './summary/summary';
import './wizard/invalidFields';
import './wizard/wizardListener';

// The forms load while the seller reads the summary.
WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER']));
