import { startHomePage } from './home/startHomePage';
import '#modules/jqtbs_VQ_VIEW_BASE';
import '#device/demonstration/pushActions';

startHomePage('jqtbs', import.meta.env.MODULE_NAMES, import.meta.url);
