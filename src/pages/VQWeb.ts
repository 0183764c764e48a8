import { startHomePage } from './home/startHomePage';
import '#modules/jqui_VQ_VIEW_BASE';

startHomePage('jqui');
