/*
 * Measures the forms of the phone binding, whose view is an element that is appended to the page.
 */
import 'templates:jqtbs_UITEMPLATES';
import '../../src/core/styles/styles';
import { vq } from '../../src/core/root';
import { preferences } from '../../src/metadata/preferences/preferences';
import '../../src/modules/jqtbs_FORM_COMPONENTS';
import '../../src/modules/jqtbs_VQ_VIEW_BASE';
import '../../src/workspace/templates/templateManager';
import { compare } from './compareForms';
import { ownForm } from './ownForm';

// Set before the template manager is initialized again and before any form is drawn.
preferences.setLoadCompiledTemplate(true);
vq.templateManager.reInitIsJsFile();

compare(ownForm((manager, elem) => elem.append(manager.getFormView() as HTMLElement)));
