/*
 * Measures the forms of the touch binding, whose view is appended as an element.
 */
import '../../src/core/styles/styles';
import '../../src/modules/jqm_FORM_COMPONENTS';
import '../../src/modules/jqm_VQ_VIEW_BASE';
import { compare } from './compareForms';
import { ownForm } from './ownForm';

compare(ownForm((manager, elem) => elem.append(manager.getFormView() as HTMLElement)));
