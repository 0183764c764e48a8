import '#core/values/missingMethods';
import { startHomePage } from './home/startHomePage';
import '#modules/jqui_VQ_VIEW_BASE';

startHomePage('jqui', import.meta.env.MODULE_NAMES, import.meta.url);
