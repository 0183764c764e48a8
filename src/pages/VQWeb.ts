import { noteOwnParts } from '#kit/document/foreignParts';
import '#kit/responsive/withinFirmsPage';
import { startHomePage } from './home/startHomePage';
import '#modules/jqui_VQ_VIEW_BASE';

noteOwnParts([...document.querySelectorAll('#HEADER_DIV, #CONTENT_DIV, #FOOTER_DIV')]);
startHomePage('jqui', import.meta.env.MODULE_NAMES, import.meta.url);
