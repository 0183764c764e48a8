import '#core/values/missingMethods';
import { startHomePage } from './home/startHomePage';
import '#modules/jqm_VQ_VIEW_BASE';
import '#device/demonstration/pushActions';

startHomePage('jqm', import.meta.env.MODULE_NAMES, import.meta.url);
