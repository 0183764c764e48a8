import '#core/values/missingMethods';
import { startHomePage } from './home/startHomePage';
import '#modules/ext_VQ_VIEW_BASE';

startHomePage('ext', import.meta.env.MODULE_NAMES, import.meta.url);
