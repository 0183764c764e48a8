import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import './addresses/addressWindow';
import './summary/summary';
import { setFormOptions } from './wizard/formOptions';
import './wizard/invalidFields';
import './wizard/wizardListener';

setFormOptions();

// The forms load while the seller reads the summary.
WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER']));
