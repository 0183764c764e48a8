import '#core/values/missingMethods';
import { noteOwnParts } from '#kit/document/foreignParts';
import { startHomePage } from './home/startHomePage';
import '#modules/jqui_VQ_VIEW_BASE';

const parts = [...document.querySelectorAll('#HEADER_DIV, #CONTENT_DIV, #FOOTER_DIV')];
noteOwnParts(parts);
// Styles of classes that another firm's page may also use only hold in these.
document.documentElement.setAttribute('data-around-app', '');
for (const part of parts) part.setAttribute('data-app-part', '');
startHomePage('jqui', import.meta.env.MODULE_NAMES, import.meta.url);
